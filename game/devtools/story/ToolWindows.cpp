#include "game/devtools/story/ToolWindows.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/devtools/story/Production_Manager.h"

namespace {

void Swap(const Ref<GameObject>& hidden, const Ref<GameObject>& shown) {
    hidden->SetActive(false);
    shown->SetActive(true);
}

std::optional<Vector3> ReadPair(const Ref<TextInput>& inputX, const Ref<TextInput>& inputY) {
    const std::optional<float> x = Strings::ParseFloat(inputX->GetText());
    const std::optional<float> y = Strings::ParseFloat(inputY->GetText());
    return x && y ? std::optional(Vector3{*x, *y, 0}) : std::nullopt;
}

} // namespace

void UITools_TabControl::OnCreate() {
    CloseButton->Clicked.Add(this, &UITools_TabControl::OnClickClose);
}

void UITools_TabControl::OnFirstFrame() {
    Window->SetActive(false);
}

void UITools_TabControl::OnClickPop() {
    Swap(Files, Window);
}

void UITools_TabControl::OnClickClose() {
    Swap(Window, Files);
}

void UIFiles_TabControl::OnCreate() {
    FilesButton->Clicked.Add(this, &UIFiles_TabControl::OnClickPop);
    CloseButton->Clicked.Add(this, &UIFiles_TabControl::OnClickClose);
}

void UIFiles_TabControl::OnFirstFrame() {
    Swap(Window, Files);
}

void UIFiles_TabControl::OnClickPop() {
    Show(true);
}

void UIFiles_TabControl::OnClickClose() {
    Show(false);
}

void UIFiles_TabControl::Show(bool open) {
    Files->SetActive(!open);
    Tools->SetActive(!open);
    Window->SetActive(open);
}

void UIToolsWindow_Tab::OnCreate() {
    OnClcikProduction();
    Buttons[1]->Clicked.Add(this, &UIToolsWindow_Tab::OnClcikProduction);
}

void UIToolsWindow_Tab::OnClcikSequence() {
    Show(0);
}

void UIToolsWindow_Tab::OnClcikProduction() {
    Show(1);
}

void UIToolsWindow_Tab::OnClcikText() {
    Show(2);
}

void UIToolsWindow_Tab::Show(int page) {
    for (int index = 0; index < Tab.Count(); ++index) {
        Tab[index]->SetActive(index == page);
        ButtonsBacks[index]->Sprite = ButtonImages[index == page ? 0 : 1];
    }
}

void UIProduction_TabControl::OnFirstFrame() {
    OnClickCloseButton();
    UpButton->Clicked.Add(this, &UIProduction_TabControl::OnClickUpButton);
    CloseButton->Clicked.Add(this, &UIProduction_TabControl::OnClickCloseButton);
}

void UIProduction_TabControl::OnClickUpButton() {
    Swap(Up, WindowProduction);
}

void UIProduction_TabControl::OnClickCloseButton() {
    Swap(WindowProduction, Up);
}

void UIFiles_Window::OnCreate() {
    const Ref<Production_Manager> store = Production_Manager::Instance();
    ButtonChangePath->Clicked.Add(this, &UIFiles_Window::OnClickChangePath);
    ButtonConvertAllScenarioToCsv->Clicked.Add(store, &Production_Manager::AllScenarioToCsv);
    ButtonConvertSelectedScenarioToCsv->Clicked.Add(store, &Production_Manager::CurScenarioToCsv);
    ButtonConvertScripToCsv->Clicked.Add(store, &Production_Manager::ScriptToCsv);
    CurrentClientPath->SetText(store->GetClientPath());
}

void UIFiles_Window::OnClickChangePath() {
    if (InputClientPath->GetText().IsEmpty()) return;
    const Ref<Production_Manager> store = Production_Manager::Instance();
    store->SetClientPath(InputClientPath->GetText());
    CurrentClientPath->SetText(store->GetClientPath());
    store->LoadDocuments();
}

void UIFiles_List_Item::SetInfo(int index, const String& name) {
    _index = index;
    _name = name;
    GetComponentInChildren<Label>()->SetText(name);
}

void UIStoryTool_Position::OnCreate() {
    Show(false);
    ButtonPosition->Clicked.Add(this, [this] { Show(true); });
    ButtonExit->Clicked.Add(this, [this] { Show(false); });
}

void UIStoryTool_Position::Show(bool open) {
    Position->SetActive(!open);
    Window->SetActive(open);
}

void UIStoryTool_PositionWindow::OnCreate() {
    Production_Manager::Instance()->Init();
    SetDropDown();
    DropDown_Character->Changed.Add(this, &UIStoryTool_PositionWindow::OnValueChange);
    Button_Init->Clicked.Add(this, &UIStoryTool_PositionWindow::OnClickInit);
    Button_Save->Clicked.Add(this, &UIStoryTool_PositionWindow::OnClickSave);
}

void UIStoryTool_PositionWindow::SetDropDown() {
    DropDown_Character->AddOptions(Production_Manager::Instance()->PosList().Keys());
    OnClickInit();
}

void UIStoryTool_PositionWindow::OnValueChange(int) {
    OnClickInit();
}

void UIStoryTool_PositionWindow::OnClickInit() {
    const auto stored = Production_Manager::Instance()->GetStory_Position(DropDown_Character->GetChosenText());
    const Ref<Story_Position> shown = stored ? stored : New<Story_Position>();
    Input_PosX->SetText(FormatValue(shown->Posistion.x));
    Input_PosY->SetText(FormatValue(shown->Posistion.y));
    Input_ScaleX->SetText(FormatValue(shown->Scale.x));
    Input_ScaleY->SetText(FormatValue(shown->Scale.y));
}

void UIStoryTool_PositionWindow::OnClickSave() {
    const std::optional<Vector3> position = ReadPair(Input_PosX, Input_PosY);
    const std::optional<Vector3> scale = ReadPair(Input_ScaleX, Input_ScaleY);
    if (!position || !scale) return;

    const auto changed = New<Story_Position>();
    changed->Key = DropDown_Character->GetChosenText();
    changed->Posistion = *position;
    changed->Scale = *scale;
    const Ref<Production_Manager> store = Production_Manager::Instance();
    store->SaveCharacterPosition(store->GetStory_Position(changed->Key), changed);
}
