/*
 * Gives fighters their info bars and lays out the parts of a bar. The controller hands a bar to
 * each created character that the boss bar does not serve, first from a pool filled in AwakeImpl.
 * The boss bar hears of created monsters too and takes over main and raid bosses, so both sides
 * ask Serves. Bars of the dead leave the controller's list on its next message. Shields shift the
 * parts of a bar through UpdateBarPosition, and on the normal bar surplus condition icons rotate
 * through pages.
 */
#include "game/battle/screens/bars/InfoBars.h"

#include "engine/ui/Label.h"
#include "game/battle/screens/bars/UIBattleConditionIcon.h"
#include "game/battle/screens/bars/UIBattleHpBar.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/core/GameDefine.h"
#include "game/player/characters/Data_Character_Zovurari.h"

using enum MessageID;

namespace {

Type_Boss BossTypeOf(const Ref<BattleCharacter>& character) {
    const auto monster = character.As<BattleCharacterMonster>();
    return monster ? monster->BossType : Type_Boss::None;
}

} // namespace

void UIBattleCharacterInfoBar_Normal::AwakeImpl() {
    UIBattleCharacterInfoBar::AwakeImpl();
    // How much taller the bar is with a shield, plus 2: heights of 30 and 20 give 12.
    _shieldUIYDiff = ShieldBarWindow->GetTransform()->GetHeight() - NormalBarWindow->GetTransform()->GetHeight() + 2;
    // Recorded before anything here moves the window. UpdateBarPosition sets positions from these,
    // so repeated calls do not add up.
    _originConditionWindowLocalPosition = ConditionWindow->GetLocalPosition();
    if (RebirthMarks) {
        _originRebirthMarksLocalPosition = RebirthMarks->GetLocalPosition();
        RebirthMarks->GetGameObject()->SetActive(false);
    }
    SetShiledWindow(false);
}

void UIBattleCharacterInfoBar_Normal::SetCharacterImpl(const Ref<BattleCharacter>& character) {
    if (!Level) return;
    Level->SetText(std::to_string(character->Data->Level));
    if (!RebirthMarks) return;
    const auto hero = character->Data.As<Data_Character_Zovurari>();
    const int rebirth = hero ? hero->Rebirth : 0;
    const Ref<GameObject> marks = RebirthMarks->GetGameObject();
    marks->SetActive(rebirth > 0);
    for (int mark = 0; mark < marks->GetChildCount(); ++mark) marks->GetChild(mark)->SetActive(mark < rebirth);
    UpdateBarPosition(_shieldApplied);
}

// Shield and marks both push the conditions up. With a `_shieldUIYDiff` of 12 and a
// `RebirthMarkHeight` of 10, a shield raises the marks by 12 and the conditions by 22, or by 12
// where no marks are shown.
void UIBattleCharacterInfoBar_Normal::UpdateBarPosition(bool shield) {
    Vector3 lift = {0, shield ? _shieldUIYDiff : 0, 0};
    if (RebirthMarks && RebirthMarks->GetGameObject()->IsActive()) {
        RebirthMarks->SetLocalPosition(_originRebirthMarksLocalPosition + lift);
        lift.y += RebirthMarkHeight;
    }
    ConditionWindow->SetLocalPosition(_originConditionWindowLocalPosition + lift);
}

void UIBattleCharacterInfoBar_Normal::UpdateConditionPage() {
    for (int index = 0; index < _conditionIconList.Count(); ++index) {
        const Ref<GameObject> icon = _conditionIconList[index]->GetGameObject();
        // With 4 icons to a page, icon 5 goes to page 1. An icon without a page is hidden and
        // parked under ConditionWindow.
        const int page = index / MaxConditionPageChild;
        icon->SetActive(ConditionPageList.HasIndex(page));
        icon->SetParent(ConditionPageList.HasIndex(page) ? ConditionPageList[page] : ConditionWindow->GetGameObject());
    }
    // The old state tells whether pages were turning already. If so, the timer runs on, and a
    // change of conditions does not lengthen the present page's time.
    const bool rotated = std::exchange(_rotationCondition, _conditionIconList.Count() > MaxConditionPageChild);
    if (!rotated) _rotationConditionCheckDuration = 0;
    ShowConditionPage(_currentConditionPage);
}

void UIBattleCharacterInfoBar_Normal::LateUpdateImpl() {
    if (!_rotationCondition) return;
    _rotationConditionCheckDuration += Time::GetDelta();
    if (_rotationConditionCheckDuration < ConditionPageChangeIterval) return;
    _rotationConditionCheckDuration = 0;
    RotationConditionpage();
}

void UIBattleCharacterInfoBar_Normal::AllOffConditionPage() {
    for (const Ref<GameObject>& page : ConditionPageList) page->SetActive(false);
}

void UIBattleCharacterInfoBar_Normal::RotationConditionpage() {
    ShowConditionPage(_currentConditionPage + 1);
}

// Falls back to page 0 when the page asked for is missing or empty, which also makes the rotation
// loop: with 2 of 3 pages filled it goes 0, 1, 0. It counts children, so icons must be on their
// pages first, and ConditionPageList needs at least one page.
void UIBattleCharacterInfoBar_Normal::ShowConditionPage(int page) {
    _currentConditionPage = ConditionPageList.HasIndex(page) && ConditionPageList[page]->GetChildCount() > 0 ? page : 0;
    AllOffConditionPage();
    ConditionPageList[_currentConditionPage]->SetActive(true);
}

bool UIBattleCharacterInfoBar_Boss::Serves(const Ref<BattleCharacter>& character) {
    return BossTypeOf(character) == Type_Boss::Main || BossTypeOf(character) == Type_Boss::Raid;
}

void UIBattleCharacterInfoBar_Boss::AwakeImpl() {
    UIBattleCharacterInfoBar::AwakeImpl();
    _headFixed = false;
    SetShiledWindow(false);
}

void UIBattleCharacterInfoBar_Boss::AddMessageListener() {
    UIBattleCharacterInfoBar::AddMessageListener();
    AddListener(Event_Battle_CreatedMonster);
}

void UIBattleCharacterInfoBar_Boss::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleCharacterInfoBar::OnMessage(msgID, sender, data);
    if (msgID == Event_Battle_CreatedMonster && Serves(data.As<BattleCharacter>()))
        TakeOver(data.As<BattleCharacter>());
    if (!_character) return;
    if (msgID == Event_Battle_SkillAwakenActionEnd || msgID == Call_Battle_ShowCharacterInfoBar)
        BarWindow->SetActive(true);
    if (msgID == Event_Battle_AllMonsterAearDirectionEnd) {
        BarWindow->SetActive(true);
        // Emptied first, so that the fill starts from nothing.
        _currentHpBar->Set(0);
        _currentHpBar->SetFillAnimation(GameDefine::InGame_Direction_BossHpFillDuration);
    }
}

void UIBattleCharacterInfoBar_Boss::TakeOver(const Ref<BattleCharacter>& boss) {
    // Comes before SetCharacter, since the same bar passes from one boss to the next.
    Unbind();
    SetCharacter(boss);
    BossLevelText->SetText(fmt::format("Lv{}", boss->Data->Level));
    BossNameText->SetText(boss->Data->Name());
    SetEnableHpAndCondition(false);
    // Switched on after the call above, so the conditions show at once while BarWindow waits for a
    // message in OnMessage.
    ConditionWindow->GetGameObject()->SetActive(true);
}

void UIBattleCharacterInfoBar_Boss::UpdateBarPosition(bool shield) {
    // The areas are moved by a difference, so a repeated call with the same state must do nothing,
    // or the shifts would add up.
    if (std::exchange(_lowered, shield) == shield) return;
    for (const Ref<Transform>& area : {AwakePointBar, ConditionWindow, BossNameWindow})
        area->SetLocalPosition(area->GetLocalPosition() + Vector3{0, shield ? -ShieldDiff : ShieldDiff, 0});
}

void UIBattleCharacterInfoBar_Boss::End() {
    _currentHpBar->Destory();
    Unbind();
}

void BattleCharacterInfoBarController::AwakeImpl() {
    MessageListener::AwakeImpl();
    for (int count = 0; count < PreloadCount; ++count) {
        _infoBarObjects.Add(Instantiate(HPBarObject, GetGameObject()));
        _infoBarObjects.Last()->SetActive(false);
    }
}

void BattleCharacterInfoBarController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_CreatedAlly, Event_Battle_CreatedMonster, Event_Battle_CreatedEnemy,
                 Event_Battle_DeadAlly, Event_Battle_DeadMonster, Event_Battle_DeadEnemy,
                 Call_Battle_ShowCharacterInfoBar, Event_Battle_AllMonsterAearDirectionEnd});
}

void BattleCharacterInfoBarController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto character = data.As<BattleCharacter>();
    // Runs on each message, which is how the death messages take effect although the switch has no
    // case for them. It also comes before SortInfoBar, which reads the position of each bar left.
    _infoBarList.RemoveAll([](const Ref<UIBattleCharacterInfoBar>& bar) { return !bar || bar->Character()->IsDead; });
    switch (msgID) {
    case Event_Battle_CreatedAlly:
    case Event_Battle_CreatedMonster:
    case Event_Battle_CreatedEnemy: AddCharacter(character); break;
    case Call_Battle_ShowCharacterInfoBar:
    case Event_Battle_AllMonsterAearDirectionEnd: SortInfoBar(); break;
    default: break;
    }
}

List<Ref<UIBattleCharacterInfoBar>> BattleCharacterInfoBarController::InfoBars() const {
    return _infoBarList;
}

void BattleCharacterInfoBarController::AddCharacter(const Ref<BattleCharacter>& character) {
    if (UIBattleCharacterInfoBar_Boss::Serves(character)) return;
    const Ref<GameObject> object = TakeBarObject(character);
    object->SetActive(true);
    object->SetName(fmt::format("InfoBar{}", index++));
    const auto bar = object->GetComponent<UIBattleCharacterInfoBar>();
    bar->SetCharacter(character);
    bar->SetEnableHpAndCondition(true);
    _infoBarList.Add(bar);
}

Ref<GameObject> BattleCharacterInfoBarController::TakeBarObject(const Ref<BattleCharacter>& character) {
    if (BossTypeOf(character) == Type_Boss::Normal) return Instantiate(NormalBossHPBarObject, GetGameObject());
    if (_infoBarObjects.IsEmpty()) return Instantiate(HPBarObject, GetGameObject());
    // Nothing here puts a bar back, so once the PreloadCount bars are used up, further ones are
    // instantiated.
    const Ref<GameObject> object = _infoBarObjects.First();
    _infoBarObjects.RemoveAt(0);
    return object;
}

void BattleCharacterInfoBarController::SortInfoBar() {
    const auto depth = [](const Ref<UIBattleCharacterInfoBar>& bar) { return bar->GetTransform()->GetPosition().z; };
    _infoBarList.Sort([&](const auto& one, const auto& other) { return depth(one) < depth(other); });
    // Moving each bar to the first place in turn reverses the list: depths 1, 2, 3 end up as
    // children 3, 2, 1, so the smallest z comes last.
    for (const Ref<UIBattleCharacterInfoBar>& bar : _infoBarList) bar->GetGameObject()->MoveToFirst();
}
