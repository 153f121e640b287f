/*
 * Shows both teams between the scene that starts an arena battle and the battle itself. The screen
 * plays "Start" and reports Event_PvPBattle_LoadingReady when that has ended;
 * Event_PvPBattle_LoadingInfo fills in the round and is passed on to the teams, which fill their
 * portraits. Event_PvPBattle_LoadingEnd then plays "End", after which the screen destroys itself
 * and sends the Event_PvPBattle_LoadingFinish that UIBattlePvPLoading waits for to resume the
 * game.
 */
#include "game/battle/arena/screens/UIPVP3vs3Loading.h"

#include "engine/anim/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/arena/ArenaEntry.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/scenes/InputEventController.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

// Right after a trigger the animator may still report the time of the state it is leaving, which
// can already be past 1. This wait gives it time to change over.
constexpr float ShortestAnimation = 0.5f; // real seconds

} // namespace

void UIPVP3vs3Loading_Portrait::Set(const Ref<Table_Character>& row) {
    GetGameObject()->SetActive(bool(row));
    if (!row) return;
    Body->Sprite = FullIllust ? ResourceLoad::GetCharacterFullIllustImage(row->image_key)
                              : ResourceLoad::GetCharacterIllustImage(row->image_key);
    if (FullIllust) Face->Sprite = ResourceLoad::GetCharacterEmotionImage(row->image_key, "");
}

void UIPVP3vs3Loading_Team::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_PvPBattle_LoadingInfo);
}

void UIPVP3vs3Loading_Team::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Messages with other data give none here and are left alone.
    const auto info = data.As<Msg_PvPBattleLoading>();
    if (!info) return;

    // The player's team attacks if it is at least as strong. With 900 against 1000 the comparison
    // is false, which equals Ally on the enemy's side only, so just that side shows Offence.
    const bool attacks = Ally == (info->Ally->Power() >= info->Enemy->Power());
    Offence->SetActive(attacks);
    Deffence->SetActive(!attacks);

    const auto team = Ally ? Ref<Data_Team_Characters>(info->Ally) : Ref<Data_Team_Characters>(info->Enemy);
    ArenaViews::ShowGradeIcon(RankGradeIcon, Ally ? info->UserGrade : info->EnemyUser->Grade);
    Name->SetText(Ally ? info->UserData->UserName : info->EnemyUser->Name);
    Power->SetText(GameUtil::ToPowerText(team->Power()));
    ShowMembers(team);
}

void UIPVP3vs3Loading_Team::ShowMembers(const Ref<Data_Team_Characters>& team) {
    const auto rowOf = [](int id) { return Table_Manager::Instance()->GetData<Table_Character>(id); };
    // 0 stands for a team without a leader.
    const int leaderID = team->Leader() ? team->Leader()->ID() : 0;
    // Dropping IDs without a row closes the gaps. If the IDs are 7, 0, 9, 4, the leader is 7 and 0
    // has no row, then 9 and 4 take the first two portraits and the others are hidden.
    const auto others = team->ZovurariIDs.FindAll([&](int id) { return id != leaderID && rowOf(id); });

    LeaderPortraits->Set(rowOf(leaderID));
    for (int index = 0; index < Portraits.Count(); ++index)
        Portraits[index]->Set(others.HasIndex(index) ? rowOf(others[index]) : nullptr);
}

void UIPVP3vs3Loading::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_PvPBattle_LoadingInfo, Event_PvPBattle_LoadingEnd});
}

void UIPVP3vs3Loading::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (const auto info = data.As<Msg_PvPBattleLoading>()) Fill(info);
    if (msgID == Event_PvPBattle_LoadingEnd) Start(Go());
}

void UIPVP3vs3Loading::OnFirstFrame() {
    InputEventController::Hold(this); // the back key would close this screen, with the battle already paid for
    Start(Come());
}

void UIPVP3vs3Loading::Fill(const Ref<Msg_PvPBattleLoading>& info) {
    SendMessageImmediate(Call_Canvas_MoveToGlobal, GetTransform());
    for (const auto& team : Teams) team->DirectMessage(Event_PvPBattle_LoadingInfo, this, info);
    Round->SetActive(info->PvP3vs3);
    Vs->SetActive(!info->PvP3vs3);

    const int match = ArenaSeries::GetMatch();
    // The match counts from 0. One without a sprite leaves the numbers as they are.
    if (!info->PvP3vs3 || !RoundNumberSprites.HasIndex(match)) return;
    for (const Ref<Image>& number : RoundNumbers) number->Sprite = RoundNumberSprites[match];
}

Task UIPVP3vs3Loading::Come() {
    co_await AnimationEndCheck("Start", 0);
    SendMessage(Event_PvPBattle_LoadingReady);
}

// Takes at least a second: the delay and the shortest animation, half a second each. The screen is
// destroyed before LoadingFinish goes out, because that message leads to the release of unused
// assets. Nothing is awaited in between, so the coroutine still gets to send it.
Task UIPVP3vs3Loading::Go() {
    co_await AnimationEndCheck("End", AnimationDelay);
    SendMessage(Call_Battle_LoadingEnd);
    GetGameObject()->Destroy();
    SendMessage(Event_PvPBattle_LoadingFinish);
}

// Counts in real seconds, since the game may be halted meanwhile. A normalized time of 1 is one
// full run of the clip.
Task UIPVP3vs3Loading::AnimationEndCheck(String trigger, float delay) {
    co_await RealSeconds(delay);
    Animator->SetTrigger(trigger);
    co_await RealSeconds(ShortestAnimation);
    while (Animator->GetNormalizedTime() <= 1) co_await NextFrame();
}
