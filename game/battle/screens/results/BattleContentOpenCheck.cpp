/*
 * Works out where a player can be led after a battle, and takes them there. `Set` picks the most
 * important content that is reached but not yet shown; without one, `FindGuide` looks for the
 * mission guide and then for the level guides. `IsTutorialPlay` and `GetTutorialName` report the
 * choice, and `Move` or `Decline` acts on it. Shown contents are noted in the saved data, finished
 * guides in `TutorialDataManager`. Nothing is offered before `Set` has received user data, or
 * while a tutorial is being played.
 */
#include "game/battle/screens/results/BattleContentOpenCheck.h"

#include "engine/object/Enum.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_Navigation.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/GuideTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/navigation/ContentOpening.h"
#include "game/ui/stack/OpenScreen.h"

namespace {

using Check = BattleContentOpenCheck;
using Content = Table_Contents_open_info;
using Guide = ID_EnterTutorial;

// `enterTutorial` is checked and marked as done, while `row` supplies the name and the tutorials
// to play. The two can differ, as with `Guide::Story` and `Guide::LobbyToStory`.
struct LevelGuide {
    int level;
    int enterTutorial; // is noted as done
    int row;
    Type_Navigation place;
};

// Searched from the top, so the order decides when several are due. At a level-up to 6 with the
// first two done, the third entry is chosen.
constexpr LevelGuide LevelGuides[] = {
    {Check::Tutorial_StoryTutorialCheckLevel, Guide::Story, Guide::LobbyToStory, Type_Navigation::Lobby_MegaMenu},
    {Check::Tutorial_AccountCheckLevel, Guide::NicknameAndThema, Guide::NicknameAndThema, Type_Navigation::Lobby},
    {Check::Tutorial_Recruit, Guide::ZovurariProduction, Guide::LobbyToProduction, Type_Navigation::Lobby},
    {Check::Tutorial_Grind, Guide::Grind, Guide::LobbyToGrind, Type_Navigation::Lobby},
};

Ref<Table_Contents_enter_info> GuideRow(int id) {
    return Table_Manager::Instance()->GetData<Table_Contents_enter_info>(id);
}

// The id is appended to the key's name, which gives each content an entry of its own.
String ShownKey(const Ref<Content>& content) {
    return EnumName(SaveManager::Key::CheckOpenContents_ResultPopup) + std::to_string(content->id);
}

bool HasBeenShown(const Ref<Content>& content) {
    return SaveManager::GetInt(ShownKey(content)) != 0;
}

void NoteAsShown(const Ref<Content>& content) {
    SaveManager::SetInt(ShownKey(content), 1);
}

bool HasCleared(const Ref<Data_User>& user, int stageID) {
    const Ref<Data_Stage> stage = user->GetStageData(stageID);
    return stage && stage->IsCleared();
}

bool OpensByLevel(const Ref<Content>& content) {
    return content->limit_type == int(Type_ContentOpenLimit::Account);
}

} // namespace

bool GoToGuide(int rowID, Type_Navigation place) {
    const auto row = GuideRow(rowID);
    // Checked before anything is sent, so a caller that gets false can still try another guide.
    if (!row) return false;
    const auto request = New<Msg_NavigationGotoTutorial>();
    request->Navigation = place;
    request->TutorialID = row->enter_tutorial_id;
    request->NextTutorialID = row->next_tutorial_id;
    MessageManager::SendMessage(MessageID::Call_Navigation_GotoTutorial, request);
    return true;
}

void BattleContentOpenCheck::Set(int stageID, bool levelUp, const Ref<Data_User>& userData) {
    _stageID = stageID;
    _levelUp = levelUp;
    _userData = userData;
    // Cleared before the early return, so that an object used again cannot offer the content of an
    // earlier battle.
    _contentsOpenInfo = nullptr;
    if (!userData) return;

    for (const Ref<Content>& content : Table_Manager::Instance()->GetDataList<Content>()) {
        // A content whose `result_navigation` is below 1 has nowhere to lead and is passed over
        // without being noted.
        if (!IsReached(content) || content->result_navigation < 1 || HasBeenShown(content)) continue;
        // A content that has been opened already is noted, so later battles skip it at the check
        // above. Among the others the highest priority wins, and the earlier row wins a tie: of 5,
        // 8 and 8, the first 8 is kept.
        if (HasBeenOpened(content)) NoteAsShown(content);
        else if (!_contentsOpenInfo || content->priority > _contentsOpenInfo->priority) _contentsOpenInfo = content;
    }
}

// A level is reached when it is equal or higher, a stage when it is cleared. Any other limit type
// counts as not reached.
bool BattleContentOpenCheck::IsReached(const Ref<Content>& content) const {
    if (OpensByLevel(content)) return _userData->Level >= content->limit_value;
    return content->limit_type == int(Type_ContentOpenLimit::Stage) && HasCleared(_userData, content->limit_value);
}

// Has to come before the checks for guides, since they use `_userData` without testing it.
bool BattleContentOpenCheck::MayOffer() const {
    return _userData && !TutorialDataManager::Instance()->IsTutorialPlay;
}

// Playing the stage is not enough: the user data must show it as cleared, so a defeat on the first
// try does not bring up the guide.
bool BattleContentOpenCheck::IsMissionGuideDue() const {
    return _stageID == AchievementAndMissionCheckStageID && HasCleared(_userData, _stageID) &&
           !TutorialDataManager::Instance()->IsCompleteEnterTutorial(Guide::AchievementAndMission);
}

// Needs a level-up in this battle, but not one to exactly `level`. A guide for level 5 that was
// left undone is due again on reaching level 7.
bool BattleContentOpenCheck::IsLevelGuideDue(int level, int enterTutorial) const {
    return _levelUp && _userData->Level >= level &&
           !TutorialDataManager::Instance()->IsCompleteEnterTutorial(enterTutorial);
}

// A guide without a row is passed over, and the search goes on with the next one.
Ref<Table_Contents_enter_info> BattleContentOpenCheck::FindGuide() const {
    if (const auto row = GuideRow(Guide::AchievementAndMission); row && IsMissionGuideDue()) return row;
    for (const LevelGuide& guide : LevelGuides)
        if (const auto row = GuideRow(guide.row); row && IsLevelGuideDue(guide.level, guide.enterTutorial)) return row;
    return nullptr;
}

bool BattleContentOpenCheck::IsTutorialPlay() const {
    return MayOffer() && (_contentsOpenInfo || FindGuide());
}

String BattleContentOpenCheck::GetTutorialName() const {
    if (!IsTutorialPlay()) return "";
    // `FindGuide` cannot return null here: `IsTutorialPlay` was true, so without a content there
    // is a guide.
    return TextManager::GetText(_contentsOpenInfo ? _contentsOpenInfo->open_string : FindGuide()->open_string);
}

bool BattleContentOpenCheck::Move() {
    if (!MayOffer()) return false;
    // The order is that of `GetTutorialName`, content first, then the mission guide, then the
    // levels, so the player arrives at what was named.
    if (_contentsOpenInfo) MoveToContent();
    else if (!MoveToMissionGuide() && !MoveToLevelGuide()) return false;
    MessageManager::SendMessageImmediate(MessageID::Event_Battle_ToTutorial);
    return true;
}

void BattleContentOpenCheck::Decline() {
    // A declined guide is not marked, which is why it can be offered again.
    if (MayOffer() && _contentsOpenInfo) NoteContentAsShown();
}

void BattleContentOpenCheck::MoveToContent() {
    CloseScreen();
    OpenContent(_contentsOpenInfo);
    NoteContentAsShown();
}

void BattleContentOpenCheck::NoteContentAsShown() {
    NoteAsShown(_contentsOpenInfo);
    // A content opened by a stage has no effect on the others.
    if (!OpensByLevel(_contentsOpenInfo)) return;

    // Of all that the account's levels have opened, only the most important is shown.
    for (const Ref<Content>& other : Table_Manager::Instance()->GetDataList<Content>())
        if (OpensByLevel(other) && other->priority < _contentsOpenInfo->priority) NoteAsShown(other);
}

bool BattleContentOpenCheck::MoveToMissionGuide() {
    if (!IsMissionGuideDue()) return false;
    const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();
    // Marked as done, so that the guide is no longer due after later battles.
    tutorials->SetEnterTutorial(Guide::AchievementAndMission);
    const auto row = GuideRow(Guide::AchievementAndMission);
    if (!row) return false;

    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::TutorialReady_AchievementAndMission, 0);
    tutorials->Set(row->enter_tutorial_id);
    tutorials->Add(row->next_tutorial_id);
    // The tutorials are already set up when the battle is left through its usual exit. The level
    // guides go through a navigation request instead.
    MessageManager::SendMessage(MessageID::Event_Battle_Click_Exit);
    return true;
}

bool BattleContentOpenCheck::MoveToLevelGuide() {
    for (const LevelGuide& guide : LevelGuides) {
        if (!IsLevelGuideDue(guide.level, guide.enterTutorial)) continue;
        TutorialDataManager::Instance()->SetEnterTutorial(guide.enterTutorial);
        // When the row is missing, the loop goes on to the next guide that is due.
        if (GoToGuide(guide.row, guide.place)) return true;
    }
    return false;
}
