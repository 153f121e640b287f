/*
 * Shows the turn banners, the wave number, the speaker's mark and the damage total, and clears the
 * screen for the last blow, all driven by battle messages. The notices share no state with each
 * other. Messages that just store something, such as the number of waves or a fighter's group,
 * have to come before the one that shows it, since what is on show is not worked out again when
 * they arrive.
 */
#include "game/battle/screens/hud/BattleNotices.h"

#include "engine/anim/Skeleton.h"
#include "engine/ui/Image.h"
#include "engine/ui/RichLabel.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/Msg_BattleTutorialReady.h"
#include "game/battle/units/BattleCharacterSpine.h"
#include "game/core/GameUtil.h"
#include "game/player/world/Data_Stage.h"

using enum MessageID;

void UIBattle_TurnInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_BeginTeamTurn, Event_Battle_StagePhaseEnd});
}

void UIBattle_TurnInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // A turn message without a group number matches no group and dims the banner. The last branch
    // is for the messages that the derived classes add: a created fighter tells the banner which
    // side it stands for.
    if (msgID == Event_Battle_BeginTeamTurn) Show(data.As<int>() == _checkGroupID ? OriginAlpha : DisableAlpha);
    else if (msgID == Event_Battle_StagePhaseEnd) GetGameObject()->SetActive(false);
    else if (const auto character = data.As<BattleCharacter>()) _checkGroupID = character->GroupID;
}

// Under a hidden parent the first frame may come only after the first turn has begun.
void UIBattle_TurnInfo::OnFirstFrame() {
    GetGameObject()->SetActive(_shown);
}

void UIBattle_TurnInfo::Show(float alpha) {
    _shown = true;
    GetGameObject()->SetActive(true);
    for (const Ref<Graphic>& graphic : GetComponentsInChildren<Graphic>(Search::IncludeInactive))
        if (graphic.As<Image>() || graphic.As<RichLabel>()) graphic->SetAlpha(alpha);
}

void UIBattle_TurnInfo_MyTurn::AddMessageListener() {
    UIBattle_TurnInfo::AddMessageListener();
    AddListener(Event_Battle_CreatedAlly);
}

void UIBattle_TurnInfo_EnemyTurn::AddMessageListener() {
    UIBattle_TurnInfo::AddMessageListener();
    AddListener({Event_Battle_CreatedMonster, Event_Battle_CreatedEnemy});
}

void UIBattlePhaseInfo::AwakeImpl() {
    MessageListener::AwakeImpl();
    Window->SetActive(false);
}

void UIBattlePhaseInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_Battle_Stage_Ready, Call_Battle_Tutorial_Ready, Event_Battle_StagePhaseNumber,
                 Event_Battle_Encounter, Event_Battle_EnterMainBossPhase});
}

void UIBattlePhaseInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Battle_Stage_Ready:
        if (const auto ready = data.As<Msg_BattleStageReady>()) _phaseCount = ready->StageData->PhaseCount();
        break;
    case Call_Battle_Tutorial_Ready:
        if (const auto ready = data.As<Msg_BattleTutorialReady>()) _phaseCount = ready->StageData->PhaseCount();
        break;
    case Event_Battle_StagePhaseNumber:
        _phaseNumber = data.As<int>().value_or(0);
        // The first wave is shown at once, as "Phase 1/3" for three waves. For later ones the
        // window stays away until Event_Battle_Encounter. A message without a number counts as 0
        // and hides it too.
        if (_phaseNumber == 1) UpdatePhaseInfo();
        else Window->SetActive(false);
        break;
    case Event_Battle_Encounter: UpdatePhaseInfo(); break;
    // Switches off the whole object and not just the window, so a later UpdatePhaseInfo cannot
    // bring the text back.
    case Event_Battle_EnterMainBossPhase: GetGameObject()->SetActive(false); break;
    default: break;
    }
}

void UIBattlePhaseInfo::UpdatePhaseInfo() {
    Phase->SetText(fmt::format("Phase {}/{}", _phaseNumber, _phaseCount));
    Window->SetActive(true);
}

void UIBattleMegaphone::AwakeImpl() {
    MessageListener::AwakeImpl();
    Window->SetActive(false);
    Fx->Completed.Add(this, &UIBattleMegaphone::EndTrackEntryDelegate);
}

void UIBattleMegaphone::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Call_Battle_ShowMegaphone);
}

void UIBattleMegaphone::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto speaker = data.As<BattleCharacterSpine>();
    // One speaker at a time: while the mark is up, a further call is dropped, not queued.
    if (!speaker || Window->IsActive()) return;
    if (const Ref<Bone> head = speaker->GetBone(BattleCharacterSpine::Bone_Head_Front))
        Set(head, speaker->GetTransform(), true);
}

void UIBattleMegaphone::Set(const Ref<Bone>& bone, const Ref<Transform>& transform, bool fixY) {
    _bone = bone;
    _spineTransform = transform;
    _fixY = fixY;
    _boneY = bone->GetWorldPosition().y;
    Window->SetActive(true);
    Fx->Play(AnimationName);
}

void UIBattleMegaphone::OnLateFrame() {
    if (!_bone || !_spineTransform) return;
    const Vector3 position = _bone->GetWorldPosition();
    // With `fixY` and a head that was at height 2.0 in Set, the mark stays at 2.0 while the head
    // nods to 1.8; x and z still follow.
    Window->GetTransform()->SetPosition({position.x, _fixY ? _boneY : position.y, position.z});
}

void UIBattleMegaphone::EndTrackEntryDelegate(const Ref<TrackEntry>&) {
    Window->SetActive(false);
    // Without a bone OnLateFrame returns early, so the hidden mark stops following the speaker.
    _bone = nullptr;
}

void UIBattleTotalDamage::AwakeImpl() {
    MessageListener::AwakeImpl();
    Window->SetActive(false);
    TotalDamage->SetText("");
}

void UIBattleTotalDamage::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_CharacterSkillDamage, Event_Battle_BeginTurn, Event_Battle_EndTurn,
                 Event_Battle_BeginFinishAction, Event_Battle_StagePhaseEnd});
}

void UIBattleTotalDamage::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Event_Battle_BeginTurn and Event_Battle_EndTurn reach the last branch: they reset the sums
    // but leave the window and a running count alone.
    if (msgID == Event_Battle_CharacterSkillDamage) Count(data);
    else if (msgID == Event_Battle_BeginFinishAction) GetGameObject()->SetActive(false);
    else if (msgID == Event_Battle_StagePhaseEnd) Window->SetActive(false); // or it would show again with the next wave
    else _totalDamage = _currentDamage = 0;
}

void UIBattleTotalDamage::Count(const Any& hit) {
    // Off before the check, so a hit on the side that is left out also takes this window away. For
    // a hit that counts, off and on again restarts its animation.
    Window->SetActive(false);
    const auto info = hit.As<Msg_BattleDamgeInfo>();
    const int leftOut = Enemy ? CharacterGroupID::Enemy : CharacterGroupID::Ally;
    if (!info || !info->Target || info->Target->GroupID == leftOut) return;

    const int from = _totalDamage > 0 ? _currentDamage : 0; // the last card's count may have run on past its end
    _totalDamage += info->Damage;
    // After hits of 100 and 50, with 60 on show when the second lands, the label runs from 60 to
    // 150. The old tween has to stop first, or both would write to the label.
    _damageChangeTween.Stop();
    _damageChangeTween = Tween::Int(from, _totalDamage, DamgeChangeDuration, {this, &UIBattleTotalDamage::ShowDamage});
    // Puts the start value into the label before the window opens, or the last text could show for
    // a moment.
    ShowDamage(from);
    Window->SetActive(true);
}

void UIBattleTotalDamage::ShowDamage(int damage) {
    _currentDamage = damage;
    TotalDamage->SetText(GameUtil::ToNumberText(damage));
}

void UIBattleCanvas::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_Battle_BeginFinishAction);
}

void UIBattleCanvas::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // No id is checked: whatever this class listens for clears the screen.
    UI->SetActive(false);
    WorldCamera->SetActive(false);
}
