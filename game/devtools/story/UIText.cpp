#include "game/devtools/story/UIText.h"

#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "game/devtools/story/Production_Manager.h"
#include "game/devtools/story/StoryFiles.h"

using Internal::StoryFiles::WithMarkedBreaks;

namespace {

String Typed(const Ref<TextInput>& input) {
    return Strings::Replace(input->GetText(), "||", "\n");
}

} // namespace

void UIText::OnCreate() {
    const Ref<Production_Manager> store = Production_Manager::Instance();
    SetLanguageDrop();
    InitInput();
    ClearButton->Clicked.Add(this, &UIText::OnClickClrear);
    ModifyButton->Clicked.Add(this, &UIText::OnClickModify);
    CsvToXlscButton->Clicked.Add(this, &UIText::OnClickSvcToXlsx);
    XlscToCsvButton->Clicked.Add(this, &UIText::OnClickXlsxToCsv);
    ExtractScenarioButton->Clicked.Add(store, &Production_Manager::ExtractScenario);
    LanguageDrop->Changed.Add(this, &UIText::OnLanguageChange);
    store->SetChangeCallback({this, &UIText::OnClickClrear});
}

void UIText::SetLanguageDrop() {
    LanguageDrop->AddOptions({"Korean", "English", "Japanese", "Taiwan"});
}

void UIText::SetTextInfo(const Ref<Conversation_Text>& info) {
    _selectedText = info;
    ScriptKeyInput->SetText(info->Text_Key);
    TalkerInput->SetText(WithMarkedBreaks(info->TalkerIn(LanguageDrop->GetIndex())));
    ScriptInput->SetText(WithMarkedBreaks(info->TalkIn(LanguageDrop->GetIndex())));
}

void UIText::InitInput() {
    _selectedText = nullptr;
    for (const auto& input : {ScriptInput, TalkerInput, ScriptKeyInput}) input->SetText("");
}

void UIText::OnLanguageChange(int) {
    if (_selectedText) SetTextInfo(_selectedText);
    else InitInput();
}

void UIText::OnClickClrear() {
    InitInput();
}

void UIText::OnClickModify() {
    if (!_selectedText) return;
    const auto changed = New<Conversation_Text>();
    changed->Text_Key = ScriptKeyInput->GetText();
    changed->ResourceKey = _selectedText->ResourceKey;
    changed->ListTalker = _selectedText->ListTalker.Copy();
    changed->ListTalk = _selectedText->ListTalk.Copy();
    changed->ListTalker[LanguageDrop->GetIndex()] = Typed(TalkerInput);
    changed->ListTalk[LanguageDrop->GetIndex()] = Typed(ScriptInput);
    Production_Manager::Instance()->ModifyScript(_selectedText, changed);
}

void UIText::OnClickSvcToXlsx() {
    Production_Manager::Instance()->CsvToXlsx();
}

void UIText::OnClickXlsxToCsv() {
    Production_Manager::Instance()->XlsxToCsv();
}

void UIText_List::OnCreate() {
    _textScroll = GetComponent<ScrollView>();
    SetListItem();
    Production_Manager::Instance()->SetChangeCallback({this, &UIText_List::SetListItem});
}

void UIText_List::SetListItem() {
    _textScroll->Content->DestroyChildren();
    for (const auto& [key, text] : Production_Manager::Instance()->GetTextList())
        Instantiate<UIText_List_Item>(Item, _textScroll->Content, key)->SetInfo(text);
}

void UIText_List_Item::SetInfo(const Ref<Conversation_Text>& line) {
    _textInfo = line;
    GetComponentInChildren<Label>()->SetText(line->Text_Key);
}

void UIText_List_Item::OnClick() {
    GetComponentInParent<UIText>()->SetTextInfo(_textInfo);
}
