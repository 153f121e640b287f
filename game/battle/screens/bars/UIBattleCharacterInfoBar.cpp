/*
 * Binds one fighter to its set of widgets and keeps them in step with the battle. SetCharacter
 * ties the bar to a fighter; from then on messages drive conditions, shield, awaken gauge and
 * cards, while health is polled in OnLateFrame. That same poll notices a dead or vanished fighter
 * and calls End. _conditionIconList is shared state: it decides the place of the cards and which
 * shield is left to show. SetShiledWindow must have run once before health changes or End runs,
 * since only it picks _currentHpBar in this class. Subclasses add paging and layout through the
 * empty hooks at the bottom.
 */
#include "game/battle/screens/bars/UIBattleCharacterInfoBar.h"

#include "engine/ui/Image.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/conditions/CharacterConditions.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/bars/UIBattleConditionIcon.h"
#include "game/battle/screens/bars/UIBattleHpBar.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"

using enum MessageID;

namespace {

// Real seconds.
constexpr float PipFlashSeconds = 0.2f;
constexpr float FullGageSeconds = 2;

// Runs on the real clock, so a change in game speed does not alter how long the object stays
// visible.
void ShowForAWhile(const Ref<GameObject>& object, float seconds) {
    object->SetActive(true);
    After(object, seconds, Clock::Real, [object] { object->SetActive(false); });
}

/// Whether a bar has anything to show of it.
bool IsShown(const Ref<CharacterCondition_Base>& condition, const Ref<BattleCharacter>& character) {
    // Messages are not filtered by sender, so the target test is what keeps another fighter's
    // conditions off this bar. Conditions without a duration, sub-conditions and switch types get
    // no icon either.
    return condition.As<CharacterCondition_Duration>() && condition->Target == character &&
           !condition->IsSubCondition && !condition->IsSwitchType();
}

// Needs a condition that is not null; callers test that first.
bool IsShield(const Ref<CharacterCondition_Base>& condition) {
    return condition->ConditionType == Type_Condition::shield_damage;
}

} // namespace

// Remembers where the cards were laid out, because UpdatePrevCardPos later replaces only the
// height and keeps x and z. SetCharacter itself turns on just the gauge window; BarWindow waits
// for one of the show messages in OnMessage.
void UIBattleCharacterInfoBar::AwakeImpl() {
    MessageListener::AwakeImpl();
    if (PrevCardsTransform) _prevCardsLocalPosition = PrevCardsTransform->GetLocalPosition();
    for (const Ref<GameObject>& part : {BarWindow, SkillGageWindow, FullGageFx}) part->SetActive(false);
}

void UIBattleCharacterInfoBar::AddMessageListener() {
    MessageListener::AddMessageListener();
    // A message needs both an entry here and a case in OnMessage to have an effect.
    AddListener({Event_Battle_ConditionAppy, Event_Battle_ConditionUnapplied, Event_Battle_ConditionActivation,
                 Event_Battle_MonsterSelectionCard, Event_Battle_MonsterUnselectionCard, Event_Battle_UseCard,
                 Event_Battle_RemoveCard, Event_Battle_MonsterSkillCardLevelUpDown, Event_Battle_EndTeamAction,
                 Event_Battle_ChangedAwakePoint, Event_Battle_SkillAwakenActionBegin, Event_Battle_SkillAwakenActionEnd,
                 Call_Battle_ShowCharacterInfoBar, Event_Battle_AllMonsterAearDirectionEnd,
                 Event_Battle_StagePhaseEnd});
}

void UIBattleCharacterInfoBar::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Without a living reference there is nothing to compare targets with, and the handlers below
    // read _character freely.
    if (!_character) return;
    switch (msgID) {
    case Event_Battle_ConditionAppy: AddCondition(data.As<CharacterCondition_Base>()); break;
    case Event_Battle_ConditionUnapplied: RemoveCondition(data.As<CharacterCondition_Base>()); break;
    // An activation may have used up part of a shield. UpdateShieldValue ignores conditions of
    // other kinds and of other fighters.
    case Event_Battle_ConditionActivation: UpdateShieldValue(data.As<CharacterCondition_Base>()); break;

    case Event_Battle_MonsterSelectionCard: ChangeCards(data.As<Data_Card>(), true); break;
    case Event_Battle_MonsterUnselectionCard:
    case Event_Battle_UseCard:
    case Event_Battle_RemoveCard: ChangeCards(data.As<Data_Card>(), false); break;
    case Event_Battle_EndTeamAction:
        // What it has not played by now is void.
        if (data.As<int>() != _character->GroupID) break;
        for (const Ref<Data_Card>& card : _selectionCards) ChangeCards(card, false);
        break;
    case Event_Battle_MonsterSkillCardLevelUpDown:
        // The icons are drawn from the rank that the card data holds at this moment; AddLevel only
        // picks between the effects for up and down.
        if (const auto change = data.As<Msg_BattleSkillCardLevelUpDown>(); change && change->Character == _character)
            UpdatePrevCard(true, change->AddLevel > 0);
        break;

    case Event_Battle_ChangedAwakePoint:
        if (const auto change = data.As<Msg_BattleChangedAwakePoint>(); change && change->Target == _character)
            ShowGage(change->AfterAwakePoint, change->Full);
        break;

    case Event_Battle_SkillAwakenActionBegin:
        BarWindow->SetActive(false);
        ShowCards(false);
        break;
    case Event_Battle_SkillAwakenActionEnd:
    case Call_Battle_ShowCharacterInfoBar:
    case Event_Battle_AllMonsterAearDirectionEnd:
        // A bar whose health is switched off stays hidden here, but its cards come back all the
        // same.
        if (_enableHpAndCondition) BarWindow->SetActive(true);
        ShowCards(true);
        break;
    case Event_Battle_StagePhaseEnd: BarWindow->SetActive(false); break;
    default: break;
    }
}

// Runs in the late frame and handles three cases: never bound, so nothing to do; bound but dead or
// gone, so End; otherwise follow the head and redraw health.
void UIBattleCharacterInfoBar::OnLateFrame() {
    if (!IsBound()) return;
    if (!_character || _character->IsDead) return End();
    if (_headFixed) GetTransform()->SetPosition(_character->HeadPos->GetPosition());
    // The exchange stores the new health and yields the old, so the bar is told only of changes.
    // Telling it each frame would spoil the trail: SetRate with an equal rate goes to Set, which
    // stops the trail and pulls it in at once.
    if (const int hp = _character->CurrentHp(); std::exchange(_checkHP, hp) != hp)
        _currentHpBar->SetRate(_character->CurrentHpRate());
    LateUpdateImpl();
}

Ref<BattleCharacter> UIBattleCharacterInfoBar::Character() const {
    return _character;
}

// Looks at the identity and not at the reference's own truth, which turns false once the fighter
// is gone. OnLateFrame relies on this difference to call End for a vanished fighter.
bool UIBattleCharacterInfoBar::IsBound() const {
    return _character.Identity() != nullptr;
}

// Needs a fighter that is not null. _character is set first because UpdateGageBack reads it. The
// current health counts as already drawn, so OnLateFrame leaves the health bar alone until the
// next change; the first fill is not set here.
void UIBattleCharacterInfoBar::SetCharacter(const Ref<BattleCharacter>& character) {
    _character = character;
    _checkHP = character->CurrentHp();
    SkillGageWindow->SetActive(true);
    UpdateGageBack();
    if (_headFixed) GetTransform()->SetPosition(character->HeadPos->GetPosition());
    SetCharacterImpl(character);
}

// Leaves BarWindow as it is; the flag takes effect there with the next show message. While
// disabled, the cards keep their last position.
void UIBattleCharacterInfoBar::SetEnableHpAndCondition(bool enable) {
    _enableHpAndCondition = enable;
    ConditionWindow->GetGameObject()->SetActive(enable);
    UpdatePrevCardPos();
}

void UIBattleCharacterInfoBar::End() {
    _currentHpBar->Destory();
    GetGameObject()->SetActive(false);
    GetGameObject()->Destroy();
}

// The order matters. The selected cards are cleared before UpdatePrevCard so that it hides every
// place, and the gauge is emptied before _character is dropped, because ShowGage reads the
// fighter's maximum. The IsBound test lets this run on a bar that never had a fighter.
void UIBattleCharacterInfoBar::Unbind() {
    for (const Ref<UIBattleConditionIcon>& icon : _conditionIconList) icon->GetGameObject()->Destroy();
    _conditionIconList.Clear();
    _selectionCards.Clear();
    UpdatePrevCard(false, false);
    if (IsBound()) ShowGage(0, false);
    SetShiledWindow(false);
    BarWindow->SetActive(false);
    SkillGageWindow->SetActive(false);
    _character = nullptr;
}

// Conditions

void UIBattleCharacterInfoBar::AddCondition(const Ref<CharacterCondition_Base>& condition) {
    // Stands before the filter, since a condition that raises the maximum may have no icon of its
    // own and must still reveal its slots.
    if (condition && condition->ConditionType == Type_Condition::awaken_gage_max_add) UpdateGageBack();
    // A condition without an icon name stops here, so ConditionAppyImpl does not hear of it.
    if (!IsShown(condition, _character) || condition->ConditionIconName.IsEmpty()) return;
    const auto icon = Instantiate<UIBattleConditionIcon>(ConditionIconObject, ConditionWindow->GetGameObject());
    icon->Set(condition.As<CharacterCondition_Duration>());
    _conditionIconList.Add(icon);
    UpdateConditionPage();
    ConditionAppyImpl(condition);
    UpdatePrevCardPos();
}

void UIBattleCharacterInfoBar::RemoveCondition(const Ref<CharacterCondition_Base>& condition) {
    if (!IsShown(condition, _character)) return;
    const Ref<UIBattleConditionIcon> icon =
        _conditionIconList.Find([&](const Ref<UIBattleConditionIcon>& one) { return one->Condition() == condition; });
    // There may be no icon to remove, as conditions without an icon name never got one. The icon
    // must leave the list before ConditionUnappliedImpl, which searches that list for another
    // shield and would otherwise find the one that just ended.
    if (_conditionIconList.Remove(icon)) icon->GetGameObject()->Destroy();
    ConditionUnappliedImpl(condition);
    UpdateConditionPage();
    UpdatePrevCardPos();
}

void UIBattleCharacterInfoBar::ConditionAppyImpl(const Ref<CharacterCondition_Base>& condition) {
    if (!IsShield(condition)) return;
    SetShiledWindow(true);
    UpdateShieldValue(condition);
}

// With two shields, the end of one hands the bar to the other; the shield window closes only when
// no shield icon is left.
void UIBattleCharacterInfoBar::ConditionUnappliedImpl(const Ref<CharacterCondition_Base>& condition) {
    if (!IsShield(condition)) return;
    const Ref<UIBattleConditionIcon> other =
        _conditionIconList.Find([](const Ref<UIBattleConditionIcon>& icon) { return IsShield(icon->Condition()); });
    if (other) UpdateShieldValue(other->Condition());
    else SetShiledWindow(false);
}

// Health is drawn by a different bar with a shield than without. The fill is carried over with
// Set, so the new bar starts at the same rate with no trail. On the first call there is no earlier
// bar to copy from.
void UIBattleCharacterInfoBar::SetShiledWindow(bool on) {
    const Ref<UIBattleHpBar> shown = on ? HpBar2 : HpBar1;
    if (_currentHpBar) shown->Set(_currentHpBar->FillAmount());
    _currentHpBar = shown;
    _shieldApplied = on;
    ShieldBarWindow->SetActive(on);
    NormalBarWindow->SetActive(!on);
    UpdateBarPosition(on);
}

// Shows one shield at a time, not a sum. A shield with 30 of 120 left gives 30 / 120 = 0.25.
void UIBattleCharacterInfoBar::UpdateShieldValue(const Ref<CharacterCondition_Base>& condition) {
    const auto shield = condition.As<CharacterCondition_Shield>();
    if (shield && shield->Target == _character && IsShield(shield))
        ShieldBar->SetRate(float(shield->ShieldHp) / float(shield->ShieldMaxHp));
}

// The awaken gauge

void UIBattleCharacterInfoBar::UpdateGageBack() {
    // Index is compared with the maximum, so a maximum of 5 shows slots 0 to 4. Points beyond the
    // number of slots have no place to appear.
    const List<Ref<GameObject>> slots = SkillGage->GetGameObject()->GetChildren();
    for (int index = 0; index < slots.Count(); ++index) slots[index]->SetActive(index < _character->MaxAwakenGage);
}

void UIBattleCharacterInfoBar::ShowGage(int points, bool full) {
    UpdateGageBack();
    const List<Ref<GameObject>> slots = SkillGage->GetGameObject()->GetChildren();
    for (int index = 0; index < slots.Count(); ++index) {
        if (slots[index]->GetChildCount() == 0) continue;
        const Ref<GameObject> pip = slots[index]->GetChild(0);
        // Only a pip that was dark flashes. Going from 2 points to 3 flashes index 2 and leaves 0
        // and 1 quiet. This has to be asked before the pip is switched on below.
        if (index < points && !pip->IsActive() && pip->GetChildCount() > 0)
            ShowForAWhile(pip->GetChild(0), PipFlashSeconds);
        pip->SetActive(index < points);
        pip->GetComponent<Image>()->SetColor(full ? FullSkillGageColor : NomalSkillGageColor);
    }
    if (full) ShowForAWhile(FullGageFx, FullGageSeconds);
    else FullGageFx->SetActive(false);
}

// A monster's cards

void UIBattleCharacterInfoBar::ChangeCards(const Ref<Data_Card>& card, bool chosen) {
    // The card messages concern all fighters, so cards of others are dropped here, and heroes
    // never fill the list.
    if (!card || card->Character != _character || _character->GroupID != CharacterGroupID::Monster) return;
    if (chosen) _selectionCards.Add(card);
    else _selectionCards.Remove(card);
    // Redraws all places, because removing a card shifts the later ones forward.
    UpdatePrevCard(false, false);
}

void UIBattleCharacterInfoBar::ShowCards(bool show) {
    if (PrevCardsTransform) PrevCardsTransform->GetGameObject()->SetActive(show);
}

void UIBattleCharacterInfoBar::UpdatePrevCardPos() {
    if (!PrevCardsTransform || !_enableHpAndCondition) return;
    // Rounds up to whole lines: no icons give 0, three give 1, and four give (4 + 2) / 3 = 2,
    // which lifts the cards by 48.
    const int lines = (_conditionIconList.Count() + ConditionColPerLine - 1) / ConditionColPerLine;
    // Read afresh each time, so the cards follow if the condition window has been moved.
    _prevCardsLocalPosition.y = ConditionWindow->GetLocalPosition().y;
    PrevCardsTransform->SetLocalPosition(_prevCardsLocalPosition + Vector3{0, float(lines) * ConditionHeight, 0});
}

void UIBattleCharacterInfoBar::UpdatePrevCard(bool rankUpAndDownAction, bool rankUp) {
    if (!PrevCardsTransform) return;
    const List<Ref<GameObject>> places = PrevCardsTransform->GetGameObject()->GetChildren();
    for (int index = 0; index < places.Count(); ++index) {
        // Place and card share an index. Places past the last card are hidden, and cards past the
        // last place are not drawn.
        places[index]->SetActive(_selectionCards.HasIndex(index));
        if (!_selectionCards.HasIndex(index)) continue;
        const Ref<Data_Card> card = _selectionCards[index];
        places[index]->GetComponentInChildren<Image>()->Sprite =
            ResourceLoad::GetIcon(GameUtil::GetCardAttributionToCardIconName(card->SkillAttribution(), card->Rank));
        if (!rankUpAndDownAction) continue;

        const auto fx = New<Msg_BattleFX>();
        fx->FXName = rankUp ? GameDefine::InGame_Fx_CardRankUp : GameDefine::InGame_Fx_CardRankDown;
        fx->Parent = places[index]->GetTransform();
        fx->LocalScale = {0.3f, 0.3f, 0.3f};
        SendMessage(Call_Battle_SpawnFx, fx);
        SendMessage(Call_Audio_PlayFX, rankUp ? Audio::cd_sound_ui_skill_rank_up : Audio::cd_sound_ui_skill_rank_down);
    }
}

// The four hooks from here on do nothing, so a bar without pages or movable parts need not
// override them.
void UIBattleCharacterInfoBar::SetCharacterImpl(const Ref<BattleCharacter>&) {}

void UIBattleCharacterInfoBar::UpdateConditionPage() {}

void UIBattleCharacterInfoBar::LateUpdateImpl() {}

void UIBattleCharacterInfoBar::UpdateBarPosition(bool) {}
