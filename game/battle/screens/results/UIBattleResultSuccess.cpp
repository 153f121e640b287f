/*
 * Leads the player through a won or swept stage in two pages. ShowAnswer fills the first page,
 * divides the rewards and continues a repeat run; Event_Battle_GameResult_NextInfo then turns to
 * the second, where a level-up, special rewards, a character reveal and the full reward list
 * follow one another. Each of these steps waits until the popup or reveal before it has closed. A
 * waiting level-up and the state of the run live in UIStateInfoManager, so they survive the change
 * to the next battle.
 */
#include "game/battle/screens/results/UIBattleResultSuccess.h"

#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"
#include "game/battle/screens/results/BattleContentOpenCheck.h"
#include "game/battle/screens/results/UIBattleResultAutoNextPlay.h"
#include "game/battle/screens/results/UICommonBattleResultCharacterInfo.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/gacha/UICommonGachaCharacterProduction.h"
#include "game/screens/shop/InducementPurchaseChecker.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

using Key = UIStateInfoManager::Key;
using Name = WindowUIName;
using Reward = Msg_BattleResultNetInfo::ItemReward;

bool IsCharacterGood(const Ref<Reward>& reward) {
    return reward->ItemType == ID_Currency::ZovurariPiece || reward->ItemType == ID_Currency::ZovurariAvatar;
}

// An item that is missing from the table counts as an ordinary reward.
bool IsMainItem(const Ref<Reward>& reward) {
    if (reward->ItemType != ID_Currency::Item) return false;
    const auto item = Table_Manager::Instance()->GetData<Table_Item>(reward->ItemID);
    return item && item->main_reward >= 1;
}

/// Those that follow one another in a world or a dungeon.
bool IsInSeries(Type_Stage type) {
    using enum Type_Stage;
    return type == Beginner || type == Expert || type == Veteran || type == Astron;
}

bool IsTutorialPlay() {
    return TutorialDataManager::Instance()->IsTutorialPlay;
}

} // namespace

void UIBattleResultSuccess::AwakeImpl() {
    UIStageResultBase::AwakeImpl();
    if (Tutorial2BottomButtons) Tutorial2BottomButtons->SetActive(false);
}

void UIBattleResultSuccess::OnFirstFrame() {
    // A sweep or an answer that came before the first frame has already set up the pages, and
    // hiding them now would undo that.
    if (!_sweepInfo && !_answered) HidePages();
}

void UIBattleResultSuccess::AddMessageListener() {
    UIStageResultBase::AddMessageListener();
    AddListener({Event_Battle_GameResult_SweepInfo, Event_Battle_GameResult_SweepError,
                 Event_Battle_GameResult_NextInfo, Call_Battle_Result_ShowAutoNextResult, Call_Tutorial_Stage3End,
                 Event_Battle_ToTutorial});
}

void UIBattleResultSuccess::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIStageResultBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_GameResult_SweepInfo:
        if (const auto result = data.As<Msg_BattleResultInfo>()) BeginSweep(result);
        break;
    case Event_Battle_GameResult_SweepError: return ShowSweepError();
    case Event_Battle_GameResult_NextInfo: return ShowSecondPage();
    case Call_Battle_Result_ShowAutoNextResult:
        if (ShowAutoNextResult()) break;
        RepeatRun::End();
        return UIStateInfoManager::Remove(Key::StageAutoNextPlayLevelUp);
    case Call_Tutorial_Stage3End: return WinText->SetActive(false);
    case Event_Battle_ToTutorial: StatisticsButton->SetActive(false); return ShowButtons(nullptr);
    // Closing a popup moves the second page on: after the level-up come the rewards, and after the
    // special rewards a reveal or the full list.
    case Event_UI_Hidden:
        if (data.As<String>() == Name::AccountLevelUp) ContinueAfterLevelUp();
        if (data.As<String>() == Name::SpecialReward) ContinueAfterSpecialRewards();
        break;
    default: break;
    }
}

Ref<GameObject> UIBattleResultSuccess::GetBanner() const {
    return WinText;
}

List<String> UIBattleResultSuccess::GetCoveringScreens() const {
    return {Name::Battle_Staistics, Name::Battle_Result_AutoNextResult,
            Name::AstroneAlarm,     Name::ContentsUnlock,
            Name::ItemInfo,         Name::Help,
            Name::LobbyTradePopup,  Name::FirstPurchasePopup,
            Name::SpecialReward};
}

bool UIBattleResultSuccess::IsVictory() const {
    return true;
}

void UIBattleResultSuccess::HidePages() {
    for (const Ref<GameObject>& part : {WinText, Window0, Window1, StatisticsButton}) part->SetActive(false);
    ShowButtons(nullptr);
}

// Shows one of the four groups and hides the rest; null hides them all.
void UIBattleResultSuccess::ShowButtons(const Ref<GameObject>& group) {
    for (const Ref<GameObject>& each : {NormalBottomButtons, TutorialBottomButtons, ContentsOpenButtons, SweepButtons})
        each->SetActive(each == group);
}

// Sweeps

void UIBattleResultSuccess::BeginSweep(const Ref<Msg_BattleResultInfo>& result) {
    HidePages();
    // Set before the result is taken, because ShowAnswer and ContinueRepeatRun behave differently
    // for a sweep.
    _sweepInfo = true;
    if (TakeResult(result)) AskForEvents();
}

// Goes straight to the second page without rewards, so that the sweep's buttons are within reach.
void UIBattleResultSuccess::ShowSweepError() {
    HidePages();
    RewardNoticeText->SetActive(false);
    Window1->SetActive(true);
    ShowButtons(SweepButtons);
}

// The first page

void UIBattleResultSuccess::ShowAnswer(const Ref<Msg_BattleResultNetInfo>& answer) {
    // Comes before ShowAutoNextResult below, which needs the totals and the ending that this call
    // may store.
    ContinueRepeatRun(answer);
    DivideRewards(answer->ItemRewardList);
    WinText->SetActive(true);
    Window0->SetActive(true);
    Window1->SetActive(false);
    BattleResultCharacterInfos->SetTeam(_battleTeam, answer->AcquiredZovurariExp, true);

    StatisticsButton->SetActive(!IsTutorialPlay() && !_sweepInfo);
    ShowButtons(IsTutorialPlay() ? TutorialBottomButtons : nullptr);
    // A tutorial battle offers neither a restart nor a next stage, and leaves the summary and the
    // level-up mark alone.
    if (IsTutorialPlay()) return;

    OfferRestartAndNextStage();
    ShowAutoNextResult();
    // It waits for a second page, which in a repeat run may be that of a later battle.
    if (answer->IsAccountLevelUp) UIStateInfoManager::SetInfo(Key::StageAutoNextPlayLevelUp, true);
}

void UIBattleResultSuccess::ContinueRepeatRun(const Ref<Msg_BattleResultNetInfo>& answer) {
    // A sweep is not part of a repeat run, so it switches the run off before the check below.
    if (_sweepInfo) UIStateInfoManager::SetInfo(Key::StageAutoNextPlay, false);
    if (!RepeatRun::IsOn()) return;
    // With an ending already stored no countdown starts, but the battle still counts towards the
    // totals.
    if (!RepeatRun::GetEnding()) AutoNextPlayNotice->Show(_userData, _stageID, _battleTeam->Index);
    AutoNextPlayNotice->SetSaveRewardInfo(answer);
}

// Returns whether the summary was opened. A run that is off, has no totals or has no ending yet
// gives false and is left as it is.
bool UIBattleResultSuccess::ShowAutoNextResult() {
    const auto totals = RepeatRun::GetTotals();
    const auto ending = RepeatRun::GetEnding();
    if (!RepeatRun::IsOn() || !totals || !ending) return false;

    // A run that the player has stopped in its first battle was no run.
    const bool isWorthIt = totals->Count > (ending == RepeatRun::Ending::Stop ? 1 : 0);
    // With the ending Stop, a count of 1 clears the run silently and a count of 2 opens the
    // summary; with the other endings a count of 1 is enough.
    if (isWorthIt) OpenPopup(Name::Battle_Result_AutoNextResult);
    else RepeatRun::End();
    return isWorthIt;
}

// The first list holds character goods followed by main items, and the second holds everything
// else in the order received. ShowAllRewards relies on the first list leading.
void UIBattleResultSuccess::DivideRewards(const Rewards& rewards) {
    _itemRewards1 = rewards.FindAll(IsCharacterGood);
    _itemRewards1.AddRange(rewards.FindAll(IsMainItem));
    _itemRewards2 = rewards.FindAll([this](const Ref<Reward>& reward) { return !_itemRewards1.Contains(reward); });
}

void UIBattleResultSuccess::OfferRestartAndNextStage() {
    const auto stage = Table_Manager::Instance()->GetData<Table_Stage>(_stageID);
    // The next stage is looked up only where going on is allowed; otherwise it stays null and its
    // button is hidden.
    const Ref<Table_Stage> next = stage && MayGoOn(stage) ? GameUtil::GetNextStageData(_userData, _stageID) : nullptr;
    RestartButton->SetActive(stage && MayRestart(stage));
    NextStageButton->SetActive(bool(next));
    if (next) NextStageName->SetText(TextManager::GetText(next->stage_name));

    const bool isRequest = stage && Type_Stage(stage->stage_type) == Type_Stage::GuildRequest;
    NormalBottomButtons->GetComponent<HorizontalLayout>()->SetEnabled(isRequest);
}

// Stages in a series need plays left, the tower can't be restarted, and other kinds can, except
// that guild requests have limits of their own.
bool UIBattleResultSuccess::MayRestart(const Ref<Table_Stage>& stage) const {
    const auto type = Type_Stage(stage->stage_type);
    if (IsInSeries(type)) return GameUtil::GetStageRemainingPlayCount(_userData, _stageID) > 0;
    if (type != Type_Stage::GuildRequest) return type != Type_Stage::Tower;

    const auto setting = GameDefine::Instance()->ServerSetting;
    // With 3 free plays a day, a player who has used 2 may restart and one who has used 3 may not.
    // Hearts equal to the stage's need are enough, and without the server's setting the answer is
    // no.
    return setting && _userData->DailyPlayGuildStage < setting->guild_stage_free_play &&
           _userData->Heart->Value() >= stage->need_energy;
}

// In the tower it depends on whether the stage counts as cleared before. In a series a lined-up
// queue rules the button out, since the queue already fixes what comes next.
bool UIBattleResultSuccess::MayGoOn(const Ref<Table_Stage>& stage) const {
    const auto type = Type_Stage(stage->stage_type);
    if (type == Type_Stage::Tower) return !_clearedTowerStage;
    return IsInSeries(type) && !RepeatRun::GetQueue();
}

// The second page

void UIBattleResultSuccess::ShowSecondPage() {
    Window0->SetActive(false);
    Window1->SetActive(true);
    // The key's mere presence is the signal. It is removed at once so that a later second page
    // doesn't announce the same level-up again.
    const bool levelUp = UIStateInfoManager::ContainsKey(Key::StageAutoNextPlayLevelUp);
    UIStateInfoManager::Remove(Key::StageAutoNextPlayLevelUp);
    SendMessage(Event_Battle_Result_AccountLevelUp, levelUp);

    const bool opens = OfferWhatHasOpened(levelUp);
    // Newly opened content has put up its own buttons, which must not be replaced here.
    if (!opens) ShowButtons(IsTutorialPlay() ? TutorialBottomButtons : _sweepInfo ? SweepButtons : NormalBottomButtons);
    if (levelUp) {
        BottomRightButtons->SetActive(false);
        // The rewards wait: ContinueAfterLevelUp shows them when this screen is hidden. Returning
        // here also leaves out the purchase offer.
        return OpenScreen(Name::AccountLevelUp, {{Event_Battle_Result_ClearStageID, _stageID}}, Timing::AtOnce);
    }

    StatisticsButton->SetActive(false);
    if (!opens && !IsTutorialPlay()) OfferFirstPurchase();
    ShowRewards();
}

// Returns true when it has put up the buttons for newly opened content; the caller then chooses no
// other group and makes no purchase offer.
bool UIBattleResultSuccess::OfferWhatHasOpened(bool levelUp) {
    const auto check = New<BattleContentOpenCheck>();
    check->Set(_stageID, levelUp, _userData);
    if (!check->IsTutorialPlay()) return false;

    BottomRightButtons->SetActive(true);
    ShowButtons(ContentsOpenButtons);
    ContentsOpenInfo->SetText(check->GetTutorialName());
    SendMessageImmediate(Event_Battle_ContentOpenCheck, check);
    return true;
}

void UIBattleResultSuccess::OfferFirstPurchase() {
    const auto offer = New<InducementPurchaseChecker>(_stageID, _userData);
    if (offer->IsFirstPopupViewAble()) offer->ShowFirstPopup();
}

void UIBattleResultSuccess::ContinueAfterLevelUp() {
    BottomRightButtons->SetActive(true);
    // In a sweep these replace the buttons for newly opened content, if those were put up.
    if (_sweepInfo) ShowButtons(SweepButtons);
    ShowRewards();
}

// Special rewards get a popup first, and closing it leads to the full list; without them the list
// appears right away.
void UIBattleResultSuccess::ShowRewards() {
    if (_itemRewards1.IsEmpty()) ShowAllRewards();
    else ShowSpecialRewards();
}

void UIBattleResultSuccess::ShowSpecialRewards() {
    // Hidden while the popup is open; ContinueAfterSpecialRewards brings them back.
    BottomRightButtons->SetActive(false);
    const auto rewards = New<Msg_Popup_Reward>();
    for (const Ref<Reward>& reward : _itemRewards1)
        rewards->AddRewardInfo(reward->ItemType, reward->ItemID, reward->ItemAmount, false);
    OpenPopup(Name::SpecialReward, {{Event_SpecialReward_Infos, rewards}}, Timing::AtOnce);
}

void UIBattleResultSuccess::ContinueAfterSpecialRewards() {
    BottomRightButtons->SetActive(true);
    // Only the first avatar reward is looked at, so at most one character is revealed.
    const Ref<Reward> token =
        _itemRewards1.Find([](const Ref<Reward>& reward) { return reward->ItemType == ID_Currency::ZovurariAvatar; });
    const auto character = token ? _userData->GetZovurari(token->ItemID) : nullptr;

    // The first token has become the character itself.
    if (character && character->IsEnable() && character->Avatar < 1) ShowGachaDirection(token->ItemID);
    else ShowAllRewards();
}

void UIBattleResultSuccess::ShowGachaDirection(int zovurariID) {
    using Reveal = UICommonGachaCharacterProduction;
    const auto character = New<Reveal::CharInfo>(Table_Manager::Instance()->GetData<Table_Character>(zovurariID), true);
    // Placed beside this screen under the same parent, so it has to be destroyed explicitly when
    // it ends.
    const auto reveal = Instantiate<Reveal>(GachaDirectionObject, GetGameObject()->GetParent());
    // Holds on to the reveal in order to remove it, puts the banner back and only then goes on to
    // the reward list.
    const Callback<void()> onEnd(this, [this, reveal] {
        MoveBannerAway(false);
        reveal->GetGameObject()->Destroy();
        ShowAllRewards();
    });

    MoveBannerAway(true);
    reveal->Set({character}, onEnd, false);
}

void UIBattleResultSuccess::ShowAllRewards() {
    using Fx = UICommonRewardSlot::Type_FxGrade;
    // The copy is essential: lists share their content, so adding to the original would make every
    // reward count as special below.
    const Rewards rewards = _itemRewards1.Copy();
    // Boxes are left out, so a victory that brought nothing else shows the notice for no rewards.
    rewards.AddRange(_itemRewards2.FindAll([](const auto& reward) { return reward->ItemType != ID_Currency::Box; }));
    NoRewards->SetActive(rewards.IsEmpty());

    const List<Ref<GameObject>> slots = RewardContent->GetGameObject()->GetChildren();
    // The slots are fixed children of the content, so the shorter of the two lists sets the limit:
    // 5 rewards in 8 slots fill the first 5.
    for (int index = 0; index < std::min(rewards.Count(), slots.Count()); ++index) {
        const Ref<Reward> reward = rewards[index];
        const auto slot = slots[index]->GetComponent<UICommonRewardSlot>();
        slot->Set(reward->ItemType, reward->ItemID, reward->ItemAmount);
        slot->SetEnableBack(!IsCharacterGood(reward));
        // The special rewards come first, so the index alone tells them apart: with 2 special and
        // 3 others, slots 0 and 1 get the Epic effect and slots 2 to 4 none. The index also goes
        // to the animation.
        slot->PlayAnimation(index, _itemRewards1.HasIndex(index) ? Fx::Epic : Fx::None);
    }
}

// Buttons

void UIBattleResultSuccess::OnClickNext() {
    // Leaves the battle just as the lobby button does.
    OnClickLobby();
}

void UIBattleResultSuccess::OnClickRestart() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SendMessage(Call_Battle_Restart);
}

void UIBattleResultSuccess::OnClickLobby() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SendMessage(Event_Battle_Click_Exit);
}
