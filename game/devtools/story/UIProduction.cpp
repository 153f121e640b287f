#include "game/devtools/story/UIProduction.h"

#include "engine/anim/Tween.h"
#include "engine/math/Numbers.h"
#include "engine/object/Enum.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "game/devtools/story/Production_Manager.h"
#include "game/ui/dialogs/Dialogs.h"

namespace {

Ref<Production_Manager> Store() {
    return Production_Manager::Instance();
}

/// The text that tells most about a step, and the index of its background.
std::pair<String, int> LookOf(const Conversation_Sequence& step) {
    switch (step.ProdTag) {
    case ProductionTag::Text: return {step.ScriptKey, 1};
    case ProductionTag::Delay: return {step.ProductionKey, 2};
    case ProductionTag::Emotion: return {step.Emotion, 3};
    case ProductionTag::SoundEffect: return {step.ResourceKey, 3};
    case ProductionTag::BGM: return {step.ResourceKey, 4};
    default: return {step.ResourceKey, 0};
    }
}

} // namespace

void UIProduction::OnCreate() {
    ModifyButton->Clicked.Add(this, &UIProduction::OnClickModify);
    RemoveButton->Clicked.Add(this, &UIProduction::OnClickRemove);
    ClearButton->Clicked.Add(this, &UIProduction::OnClickClear);
    LoadScenarioButton->Clicked.Add(this, &UIProduction::OnClickLoadScenario);
    Store()->SetChangeCallback({this, &UIProduction::OnClickClear});
    Select(nullptr);
}

void UIProduction::Select(const Ref<Conversation_Scenario>& scenario) {
    _selectedScenario = scenario;
    Create->SetActive(!scenario);
    Modify->SetActive(bool(scenario));
    Remove->SetActive(bool(scenario));
}

void UIProduction::SetProdInfo(const Ref<Conversation_Scenario>& scenario, const Ref<GameObject>& entry) {
    if (SelectContent) SelectContent->GetComponentInChildren<Label>()->SetColor(Color::White);
    SelectContent = entry;
    Select(scenario);
    InputScenarioName->SetText(scenario->ScenarioName);
    InputProductionCount->SetText(FormatValue(scenario->ListSequence.Count()));
}

void UIProduction::OnClickCreate() {
    if (InputScenarioName->GetText().IsEmpty()) return Log::Error("Scenario Name Is Empty");
    Store()->CreateScenario(InputScenarioName->GetText(), nullptr);
    Store()->LoadScenarioByFolder();
}

void UIProduction::OnClickLoadScenario() {
    ShowToast("시나리오 로드 중", Timing::AtOnce);
    const Ref<Conversation_Scenario> scenario = _selectedScenario;
    if (!scenario) return Log::Error("Please Select Scenario");
    Store()->SetCurrentScenario(scenario);
    ShowToast("시나리오 로드 성공", Timing::AtOnce);
}

void UIProduction::OnClickModify() {
    const String name = InputScenarioName->GetText();
    if (!_selectedScenario || name.IsEmpty()) return Log::Warning("Scenario Name Change Failed");
    if (Store()->ModifyScenarioName(_selectedScenario, name)) Store()->LoadScenarioByFolder();
}

void UIProduction::OnClickRemove() {
    if (const Ref<Conversation_Scenario> scenario = _selectedScenario) Store()->DeleteScenario(scenario);
    else Log::Warning("Scenario is Not Selected");
}

void UIProduction::OnClickClear() {
    Select(nullptr);
    InitInput();
}

void UIProduction::InitInput() {
    InputScenarioName->SetText("");
    InputProductionCount->SetText("");
}

void UIProduction::SearchScenario() {
    for (const Ref<GameObject>& entry : ScenarioArr)
        if (entry)
            entry->SetActive(
                Strings::Contains(entry->GetComponentInChildren<Label>()->GetText(), InputSearch->GetText()));
}

void UIProduction::SearchReset() {
    InputSearch->SetText("");
    SearchScenario();
}

void UIProduction::ReLoadScenario() {
    Guarded([] { Store()->LoadScript(); }); // a new step may say a new text
    Store()->LoadScenarioByFolder();
    After(this, 0.1f, Clock::Game, &UIProduction::SetScenarioArr);
}

void UIProduction::SetScenarioArr() {
    ScenarioArr = Content->GetChildren();
}

void UIProduction_DataList::OnCreate() {
    _prodScroll = GetComponent<ScrollView>();
    SetListItem();
    Store()->SetChangeCallback({this, &UIProduction_DataList::SetListItem});
}

void UIProduction_DataList::SetListItem() {
    _prodScroll->Content->DestroyChildren();
    for (const auto& [name, scenario] : Store()->GetScenarioList())
        Instantiate<UIProduction_DataList_Item>(ListItem, _prodScroll->Content, name)->SetInfo(scenario);
}

void UIProduction_DataList_Item::OnCreate() {
    _key = GetComponentInChildren<Label>();
}

void UIProduction_DataList_Item::SetInfo(const Ref<Conversation_Scenario>& scenario) {
    _scenraio = scenario;
    _key->SetText(scenario->ScenarioName);
}

void UIProduction_DataList_Item::OnClick() {
    GetComponentInParent<UIProduction>()->SetProdInfo(_scenraio, GetGameObject());
    _key->SetColor({1, 0, 0});
}

void UIProduction_List::OnCreate() {
    _scrollView = GetComponent<ScrollView>();
    SetScenario();
    Store()->SetChangeCallback({this, &UIProduction_List::ResetItems});
}

void UIProduction_List::SetScenario() {
    _curScenario = Store()->GetCurrentScenario();
    if (!_scrollView || !_curScenario) return;
    for (const auto& step : _curScenario->ListSequence)
        Instantiate<UIProduction_ListItem>(ListItem, _scrollView->Content, Format("Step{0}", step->SeqId))
            ->SetProductionItemInfo(step);
}

void UIProduction_List::ResetItems() {
    _scrollView->Content->DestroyChildren();
    SetScenario();
}

void UIProduction_ListItem::SetProductionItemInfo(const Ref<Conversation_Sequence>& info) {
    _info = info;
    const auto [key, background] = LookOf(*info);
    IDNumber->SetText(FormatValue(info->SeqId));
    ProductionKey->SetText(key);
    TargetObjectName->SetText(EnumName(info->TargetObjectTag));
    Tag->SetText(EnumName(info->ProdTag));
    SkipPoint->SetEnabled(info->IsSkipPoint);
    BackGround->Sprite = BackGroundImage[background];
    Disable->SetEnabled(false);
}

void UIProduction_ListItem::OnDown(const PointerEvent& event) {
    _isDown = true;
    _selectBeginPosX = event.position.x;
    _oldIndex = GetGameObject()->GetSiblingIndex();
    Store()->SetSelectSequence(_info);
}

void UIProduction_ListItem::OnDrag(const PointerEvent& event) {
    if (_isDown && !_isMove && std::abs(event.position.x - _selectBeginPosX) > _moveCheckX) Lift();
    if (!_isMove) return;
    ScrollAtEdge(event.position);

    Vector3 position = GetTransform()->GetLocalPosition();
    position.x = Canvas::ScreenToLocal(GetGameObject()->GetParent(), event.position).x;
    GetTransform()->SetLocalPosition(position);
    _emptyItem->SetSiblingIndex(std::ranges::count_if(_otherItems, [&](const Ref<GameObject>& other) {
        return other->GetTransform()->GetLocalPosition().x < position.x;
    }));
}

/// Out of the row, and in front of it.
void UIProduction_ListItem::Lift() {
    const Ref<GameObject> row = GetGameObject()->GetParent();
    _isMove = true;
    _otherItems = row->GetChildren();
    _otherItems.Remove(GetGameObject());
    _emptyItem = Instantiate(EmptyItem, row);
    GetGameObject()->GetOrAddComponent<LayoutItem>()->Ignored = true;
    GetGameObject()->MoveToLast();
}

void UIProduction_ListItem::ScrollAtEdge(Vector2 screenPoint) {
    const Ref<ScrollView> view = GetComponentInParent<ScrollView>();
    const Rect frame = view->GetTransform()->GetRect();
    const float x = Canvas::ScreenToLocal(view->GetGameObject(), screenPoint).x;
    const int way = (x > frame.Max().x - _blockDistance) - (x < frame.x + _blockDistance);
    if (way != 0) view->SetHorizontalPosition(Clamp01(view->GetHorizontalPosition() + way * _scrollMoveValue));
}

void UIProduction_ListItem::OnRelease() {
    _isDown = _isMove = false;
    _otherItems = nullptr;
    // Its list may have been built anew under the pointer.
    const Ref<GameObject> row = GetGameObject()->GetParent();
    if (!row || !row->GetChildren().Contains(GetGameObject())) return;

    if (const Ref<GameObject> gap = std::exchange(_emptyItem, nullptr)) {
        const int place = gap->GetSiblingIndex();
        gap->Destroy();
        GetGameObject()->SetSiblingIndex(place);
        GetComponent<LayoutItem>()->Ignored = false;
    }
    if (const int place = GetGameObject()->GetSiblingIndex(); place != _oldIndex)
        Store()->ChangeSequenceOrder(_info, place);
}
