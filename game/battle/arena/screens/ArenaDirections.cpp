/*
 * Carries an arena battle from its loading cover to the first deal, step by step through messages.
 * The cover hands out the battle's data with Call_PvPBattle_Ready, hides at
 * Event_PvPBattle_LoadingEnd and lets the game run again at Event_PvPBattle_LoadingFinish, which
 * the versus screen sends. The opening keeps from the ready message who begins and whether this is
 * a series, so that message has to come before Call_PvPBattle_FirstUIDirection. From there the end
 * of one animation starts the next, until the end of the turn banner sends the BattleStart
 * messages, whose Event_Battle_Encounter makes the direction begin its wave.
 */
#include "game/battle/arena/screens/ArenaDirections.h"

#include "engine/anim/Animator.h"
#include "engine/anim/Skeleton.h"
#include "engine/files/Resources.h"
#include "engine/ui/Image.h"
#include "game/battle/arena/ArenaEntry.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"

using enum MessageID;

namespace {

constexpr float LoadingStep = 0.2f; // real seconds

// Sent in this order once the turn banner has played.
constexpr MessageID BattleStart[] = {
    Call_Battle_ActionReadyLeaderSkill,   Call_Battle_ActionLeaderSkill, Event_Battle_ZovurariTeamAppearance,
    Event_PvPBattle_FirstUIDirection_End, Event_Battle_Encounter,        Call_Battle_FirstCardIssue,
    Call_Battle_ShowCharacterInfoBar,
};

float GetClipLength(const Ref<GameObject>& object) {
    return object->GetComponent<Animator>()->GetLength();
}

// Takes the reference by value, so that the coroutine still owns it after the wait. The object may
// be gone by then, hence the second check.
Task ShowForItsClip(Ref<GameObject> object) {
    object->SetActive(true);
    co_await Seconds(GetClipLength(object));
    if (object) object->SetActive(false);
}

} // namespace

void UIBattlePvPLoading::AddMessageListener() {
    UIBattleLoading::AddMessageListener();
    AddListener({Event_PvPBattle_LoadingEnd, Event_PvPBattle_LoadingFinish});
}

void UIBattlePvPLoading::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleLoading::OnMessage(msgID, sender, data);
    // Only the cover goes here. The game stays halted while the versus screen plays its closing
    // animation in front of the battle.
    if (msgID == Event_PvPBattle_LoadingEnd) Window->SetActive(false);
    if (msgID != Event_PvPBattle_LoadingFinish) return;
    ResumeGame();
    ReleaseInput();
    Start(UnloadUnusedAssets());
}

Task UIBattlePvPLoading::Load(Any ready) {
    co_await RealSeconds(LoadingStep);
    SendMessageImmediate(Call_PvPBattle_Ready, ready);
    SendMessage(Call_Audio_PlayBGM, Audio::Battle_PVP);
    SendMessageImmediate(Call_Audio_LoadAudioReset);
    co_await RealSeconds(LoadingStep);
    SendMessage(Call_Battle_LoadingEnd);
    SendMessage(Event_PvPBattle_LoadingEnd);
}

Task UIBattlePvPLoading::UnloadUnusedAssets() {
    // The versus screen was destroyed just before the message that leads here, so the release is
    // put off until this frame's work is done.
    co_await EndOfFrame();
    co_await Resources::ReleaseUnused();
}

void UIBattlePvPDirection::AwakeImpl() {
    UIBattleDirection::AwakeImpl();
    BuffNoticeCharacter->Sprite = ResourceLoad::GetCharacterIllustImage(NoticeIllustImageKey);
}

void UIBattlePvPDirection::AddMessageListener() {
    UIBattleDirection::AddMessageListener();
    AddListener({Event_Battle_Encounter, Call_PvPBattle_BuffDirection});
}

void UIBattlePvPDirection::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleDirection::OnMessage(msgID, sender, data);
    if (msgID == Event_Battle_Encounter) BeginWave();
    if (msgID == Call_PvPBattle_BuffDirection && InGameUI) Start(PlayBuffDirection());
}

void UIBattlePvPDirection::OnFirstFrame() {
    SetEnableDirectionUI(false, false);
}

// Does not switch the object on, and returns at once, unlike ShowForItsClip, which a coroutine can
// wait for.
void UIBattlePvPDirection::AutoHideAnimator(const Ref<GameObject>& object) {
    After(object, GetClipLength(object), Clock::Game, [object] { object->SetActive(false); });
}

Task UIBattlePvPDirection::PlayBuffDirection() {
    SendMessage(Event_PvPBattle_BeginBuffDirection);
    // The exchange gives the old value: false on the first call, which plays the large clip and
    // then notice text 0, and true on later ones, which go straight to text 1.
    const bool isFirst = !std::exchange(_buffDirection, true);
    if (isFirst) co_await ShowForItsClip(PvPBuffDirection);
    // Asked again, because the UI may have been switched off while the first clip played.
    if (InGameUI) co_await ShowBuffNotice(isFirst ? 0 : 1);
}

Task UIBattlePvPDirection::ShowBuffNotice(int index) {
    // The text is chosen before the notice appears, so its clip doesn't start with the one from
    // last time.
    for (int text = 0; text < PvPBuffNoticeText.Count(); ++text) PvPBuffNoticeText[text]->SetActive(text == index);
    co_await ShowForItsClip(PvPBuffNotice);
    SendMessage(Event_PvPBattle_EndBuffDirection);
}

void UIPvPBattleBattleInfo::AwakeImpl() {
    MessageListener::AwakeImpl();
    SetOpeningShown(false);
    TurnDirection->GetGameObject()->SetActive(false);
    // Both handlers are called for whichever animation has ended on their skeleton, so they tell
    // by its name what comes next.
    Opening->Completed.Add(this, &UIPvPBattleBattleInfo::EndTrackEntryDelegate);
    TurnDirection->Completed.Add(this, &UIPvPBattleBattleInfo::EndTurnDirectionTrackEntryDelegate);
}

void UIPvPBattleBattleInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_PvPBattle_FirstUIDirection, Call_PvPBattle_Ready, Event_Battle_GameResult_Failure});
}

void UIPvPBattleBattleInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Call_PvPBattle_FirstUIDirection) return Show();
    if (msgID == Event_Battle_GameResult_Failure) return Abandon();
    const auto ready = data.As<Msg_BattlePvPReady>();
    if (!ready) return;
    _pvp3vs3 = ready->PvP3vs3;
    // With 5000 against 5000 the player's team begins, with 4999 against 5000 the enemy's.
    // UIPVP3vs3Loading_Team marks the attacker by the same comparison, and the two must stay
    // alike.
    _allyTurn = ready->GetAllyTeam()->Power() >= ready->GetEnemyTeam()->Power();
}

void UIPvPBattleBattleInfo::Show() {
    SetOpeningShown(true);
    Opening->Play(_pvp3vs3 ? Animation_VS : Animation_Fight); // a series goes on to call the round
}

void UIPvPBattleBattleInfo::SetOpeningShown(bool shown) {
    BattleInfo->SetActive(shown);
    Fx->SetActive(shown);
}

void UIPvPBattleBattleInfo::Abandon() {
    // Comes first, so that a late Call_PvPBattle_FirstUIDirection can't show the opening again.
    RemoveMessageListener();
    SetOpeningShown(false);
    TurnDirection->GetGameObject()->SetActive(false);
}

// A series runs from "ui_vs" to its round and then to the turn banner, a single battle from
// "ui_fight" to the banner. The match counts from 0, so a match of 2 plays "ui_round_3".
void UIPvPBattleBattleInfo::EndTrackEntryDelegate(const Ref<TrackEntry>& trackEntry) {
    const List<String> rounds = {Animation_Round_1, Animation_Round_2, Animation_Round_3};
    const String name = trackEntry->GetName();
    if (name == Animation_VS) {
        if (!_pvp3vs3) Opening->Play(Animation_Fight);
        else if (rounds.HasIndex(ArenaSeries::GetMatch())) Opening->Play(rounds[ArenaSeries::GetMatch()]);
    } else if (name == Animation_Fight || rounds.Contains(name)) {
        SetOpeningShown(false);
        TurnDirection->GetGameObject()->SetActive(true);
        SendMessage(Evnet_Battle_TurnDecision, _allyTurn);
        TurnDirection->Play(_allyTurn ? Animaiton_Ally : Animaiton_Enemy);
    }
}

void UIPvPBattleBattleInfo::EndTurnDirectionTrackEntryDelegate(const Ref<TrackEntry>& trackEntry) {
    if (trackEntry->GetName() != Animaiton_Ally && trackEntry->GetName() != Animaiton_Enemy) return;
    for (const MessageID msgID : BattleStart) SendMessage(msgID);
    TurnDirection->GetGameObject()->SetActive(false);
}
