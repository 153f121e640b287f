/*
 * Sets up guided battles behind a loading cover and decides when the battle's widgets appear. Load
 * fades the cover in, has SetUp send the ready message that fits the current tutorial group, and
 * then fades it out. Stage1 and Stage2 fight with teams built by Prepare from the constants below,
 * while Lobby3 passes on the stage it was given. The battle screen hides its widgets on the first
 * frame and brings them back as messages ask for them.
 */
#include "game/battle/tutorial/TutorialDirections.h"

#include "engine/math/Random.h"
#include "engine/scene/GameObject.h"
#include "engine/ui/Image.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/Msg_BattleTutorialReady.h"
#include "game/content/audio/Audio.h"
#include "game/core/scenes/InputEventController.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

using Tutorials = TutorialDataManager;
using Group = Tutorials::ID_FirstTutorial;

// A hero id of 0 leaves that place of the team empty.
struct ScriptedBattle {
    int stageID;
    int heroes[4];
    int leader;
    int level;
    int rebirthAndAwaken;
    int skillLevel;
};

constexpr ScriptedBattle Dream = {
    .stageID = 90000,
    .heroes = {Tutorials::Zovurari_Kara, Tutorials::Zovurari_LustrelSonia, Tutorials::Zovurari_LustrelMirra,
               Tutorials::Zovurari_LustrelSelka},
    .leader = Tutorials::Zovurari_Kara,
    .level = 95,
    .rebirthAndAwaken = 5,
    .skillLevel = 6,
};

constexpr ScriptedBattle Practice = {
    .stageID = 90001,
    .heroes = {Tutorials::Zovurari_Karen, Tutorials::Zovurari_Erica, 0, Tutorials::Zovurari_Sonia},
    .leader = Tutorials::Zovurari_Erica,
    .level = 1,
    .rebirthAndAwaken = 0,
    .skillLevel = 1,
};

// Read afresh on each call, so a check made after a wait or a message sees the group as it is by
// then.
Group CurrentGroup() {
    return Group(Tutorials::Instance()->CurrentTutorialID);
}

Ref<Msg_BattleTutorialReady> Prepare(const ScriptedBattle& battle) {
    const List<Ref<Data_Character_Zovurari>> heroes;
    const int rank = battle.rebirthAndAwaken, skill = battle.skillLevel;
    // An id of 0 and an id without a table row are both skipped, so the list can be shorter than
    // four: Practice yields at most three characters.
    for (const int id : battle.heroes)
        if (const auto row = id == 0 ? nullptr : Table_Manager::Instance()->GetData<Table_Character>(id))
            heroes.Add(New<Data_Character_Zovurari>(row, battle.level, battle.level, 0, 0, rank, rank, skill, skill,
                                                    skill, 0, 0, true));

    const auto ready = New<Msg_BattleTutorialReady>();
    // The team keeps all four ids, zeros included, so the places stay as scripted; the characters
    // that were really built follow through SetZovurariList.
    ready->AllyTeamData =
        New<Data_Team_Zovurari>(0, "", battle.leader, List<int>(std::begin(battle.heroes), std::end(battle.heroes)));
    ready->AllyTeamData->SetZovurariList(heroes);
    ready->AllyTeamData->PlayReady();
    ready->StageData = New<Data_Stage>(battle.stageID, nullptr, 0);
    return ready;
}

} // namespace

void UIBattleTutorialLoading::AwakeImpl() {
    UIBattlePictureLoading::AwakeImpl();
    // The index is drawn up to LoadingImageCount, not the list's length, so the list must hold at
    // least that many sprites.
    LoadingImage->Sprite = Sprites_Loading[Random::Range(0, LoadingImageCount)];
}

Task UIBattleTutorialLoading::Load(Any ready) {
    co_await RealSeconds(0.1f);
    FadeIn();
    // FadeIn is not awaited, so this fixed wait is what gives the cover time to close before SetUp
    // builds the battle behind it.
    co_await RealSeconds(0.5f);
    SetUp(ready);
    co_await NextFrame();

    InputEventController::Release(this); // from here on the tutorial's steps say when the player may tap
    if (CurrentGroup() == Group::Stage1) SendMessageImmediate(Call_Tutorial_Next);
    co_await RealSeconds(0.5f);
    co_await FadeOut();

    Window->SetActive(false);
    SendMessageImmediate(Call_InputEvent_Unlock);
    // The unlock above goes to every group. Lobby3 locks again straight after it, so the order of
    // the two matters.
    if (CurrentGroup() == Group::Lobby3) SendMessageImmediate(Call_InputEvent_Lock);
}

void UIBattleTutorialLoading::SetUp(const Any& stageReady) {
    // Returns before the music request at the end, so Stage1 asks for none here.
    if (CurrentGroup() == Group::Stage1) return SendMessageImmediate(Call_Battle_Tutorial_Ready, Prepare(Dream));

    if (CurrentGroup() == Group::Stage2) {
        SendMessageImmediate(Call_Battle_Tutorial_Ready, Prepare(Practice));
        SendMessage(Call_Tutorial_ShowIngameUI);
    } else if (const auto stage = stageReady.As<Msg_BattleStageReady>(); stage && CurrentGroup() == Group::Lobby3) {
        const auto ready = New<Msg_BattleTutorialReady>();
        ready->AllyTeamData = stage->AllyTeamData;
        ready->StageData = stage->StageData;
        SendMessageImmediate(Call_Battle_Tutorial_Ready, ready);
        SendMessageImmediate(Call_UI_Push_Tutorial);
    } else {
        // Another group, or Lobby3 without a stage message, starts no battle and no music, though
        // Load still opens the cover.
        return;
    }
    SendMessage(Call_Audio_PlayBGM, Audio::Battle_Dungeon);
}

void UIBattleTutorialDirection::AddMessageListener() {
    UIBattleWaveDirection::AddMessageListener();
    AddListener({Event_Tutorial_CurrentInfo, Call_Tutorial_ShowIngameAllUI, Call_Tutorial_ShowIngameUI,
                 Call_Tutorial_ShowPhaseUI});
}

void UIBattleTutorialDirection::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleWaveDirection::OnMessage(msgID, sender, data);
    if (!InGameUI) return; // the battle is over
    switch (msgID) {
    case Event_Tutorial_CurrentInfo: return ReceiveCardAgainButton->SetActive(CurrentGroup() == Group::Lobby3);
    // Shows the total damage and then falls through to the rest of the battle UI. The phase number
    // is not part of this and waits for its own message.
    case Call_Tutorial_ShowIngameAllUI: TotalDamageUI->SetActive(true); [[fallthrough]];
    case Call_Tutorial_ShowIngameUI: return InGameUI->SetActive(true);
    case Call_Tutorial_ShowPhaseUI: return PhaseNumber->SetActive(true);
    default: return;
    }
}

void UIBattleTutorialDirection::OnFirstFrame() {
    for (const Ref<GameObject>& widget : {InGameUI, TotalDamageUI, PhaseNumber}) widget->SetActive(false);
}

void UIBattleTutorialDirection::SetEnableDirectionUI(bool enable, bool animate) {
    // Sent whether enable is true or false; the base class alone deals with that argument.
    SendMessage(Call_Tutorial_ShowIngameAllUI);
    UIBattleWaveDirection::SetEnableDirectionUI(enable, animate);
}

void UIBattleTutorialDirection::OnEntrancesEnded() {
    if (CurrentGroup() == Group::Stage1 && !_bossPhase) return; // a step deals those cards
    // True for Stage2 only. The boss phase of Stage1 and Lobby3 go on with false, and it is set
    // first because the base call follows on it.
    _allyTurn = CurrentGroup() == Group::Stage2;
    UIBattleWaveDirection::OnEntrancesEnded();
}
