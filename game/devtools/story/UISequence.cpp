#include "game/devtools/story/UISequence.h"

#include "engine/files/Resources.h"
#include "engine/object/Enum.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "game/content/audio/Audio.h"
#include "game/devtools/story/Production_Manager.h"
#include "game/screens/story/scenes/Sequences.h"

namespace {

template <class E>
List<String> NamesOf() {
    List<String> names;
    for (const E member : EnumValues<E>()) names.Add(EnumName(member));
    return names;
}

/// What the list does not offer joins it, so that it does not turn into another by a change to the rest of the step.
void Choose(const Ref<Dropdown>& list, const String& option) {
    if (!list->GetOptions().Contains(option)) list->AddOptions({option});
    list->SetIndexSilently(list->GetOptions().IndexOf(option));
}

} // namespace

void UISequence::OnFirstFrame() {
    SetTypeList();
    SetObjectListDown();
    SetProductionKindsListDown();
    SetScriptListDown();
    SetSoundListDown();
    SetBackgroundDropList();
    if (!_selectedSeq) OnClickClrear();

    ClearButton->Clicked.Add(this, &UISequence::OnClickClrear);
    ModifyButton->Clicked.Add(this, &UISequence::OnClickModify);
    CreateButton->Clicked.Add(this, &UISequence::OnClickCreate);
    RemoveButton->Clicked.Add(this, &UISequence::OnClickRemove);

    const Ref<Production_Manager> store = Production_Manager::Instance();
    store->SetChangeCallback({this, &UISequence::OnClickClrear});
    store->SetChangeCallback({this, &UISequence::SetScriptListDown});
    store->SetSelectCallback({this, &UISequence::SetSelectSequence});
    DropProdKinds->Changed.Add(this, &UISequence::OnChangeProdKinds);
    ObjectNameDrop->Changed.Add(this, &UISequence::OnChangeTarget);
}

void UISequence::SetTypeList() {
    _prodKeyTypeList.Set(ProductionTag::Color, NamesOf<Sequence_Color::ColorProduction>());
    _prodKeyTypeList.Set(ProductionTag::Fade, NamesOf<Sequence_Fade::FadeProduction>());
}

void UISequence::SetObjectListDown() {
    const List<String> targets = NamesOf<TargetTag>();
    targets.Remove(EnumName(TargetTag::TargetEnd));
    ObjectNameDrop->AddOptions(targets);
}

void UISequence::SetProductionKindsListDown() {
    DropProdKinds->AddOptions(NamesOf<ProductionTag>());
}

void UISequence::SetScriptListDown() {
    const Ref<Production_Manager> store = Production_Manager::Instance();
    List<String> keys;
    if (const auto scenario = store->GetCurrentScenario()) {
        for (const String& key : store->GetTextList().Keys())
            for (const String& part : {String("null"), scenario->ScenarioName})
                if (Strings::Contains(key, part)) keys.Add(key);
    }
    DropScript->SetOptions(keys);
}

void UISequence::SetSoundListDown() {
    DropResoucesSound->AddOptions(NamesOf<Audio>());
}

void UISequence::SetBackgroundDropList() {
    List<String> names;
    for (const String& path : Resources::FindAll("StoryImages/Backgrounds", {".png", ".jpg"}))
        names.Add(Strings::Split(path, "/").Last());
    DropResourcesBackground->SetOptions(names);
}

void UISequence::SetProdKeyDropList() {
    DropProd->SetOptions(_prodKeyTypeList.Get(ProductionTag(DropProdKinds->GetIndex())));
}

void UISequence::InitInfo() {
    _selectedSeq = nullptr;
    const auto scenario = Production_Manager::Instance()->GetCurrentScenario();
    InputID->SetText(FormatValue(scenario ? scenario->ListSequence.Count() + 1 : 0));
    SkipToggle->SetOn(false);
    for (const auto& list : {ObjectNameDrop, DropProdKinds, DropProd, DropScript, DropResoucesSound}) list->SetIndex(0);
    for (const auto& input : {InputResourcesTexture, InputEmotion, InputValue}) input->SetText("");
    ShowResourceControl();
}

void UISequence::SetSelectSequence(const Ref<Conversation_Sequence>& seq) {
    ShowActions(true);
    _selectedSeq = seq;
    InputID->SetText(FormatValue(seq->SeqId));
    SkipToggle->SetOn(seq->IsSkipPoint);
    ObjectNameDrop->SetIndexSilently(int(seq->TargetObjectTag));
    DropProdKinds->SetIndexSilently(int(seq->ProdTag));
    InputValue->SetText(seq->Value.ToString());
    InputEmotion->SetText(seq->Emotion);
    Choose(DropScript, seq->ScriptKey);

    ShowResourceControl();
    if (NamesSound()) Choose(DropResoucesSound, seq->ResourceKey);
    else InputResourcesTexture->SetText(seq->ResourceKey);
    if (NamesBackground()) Choose(DropResourcesBackground, seq->ResourceKey);

    SetProdKeyDropList();
    Choose(DropProd, seq->ProductionKey);
}

void UISequence::ShowActions(bool editing) {
    Create->SetActive(!editing);
    Modify->SetActive(editing);
    Remove->SetActive(editing);
}

bool UISequence::NamesSound() const {
    const auto kind = ProductionTag(DropProdKinds->GetIndex());
    return kind == ProductionTag::BGM || kind == ProductionTag::SoundEffect;
}

bool UISequence::NamesBackground() const {
    return !NamesSound() && TargetTag(ObjectNameDrop->GetIndex()) == TargetTag::Background;
}

void UISequence::ShowResourceControl() {
    DropResoucesSound->GetGameObject()->SetActive(NamesSound());
    DropResourcesBackground->GetGameObject()->SetActive(NamesBackground());
    InputResourcesTexture->GetGameObject()->SetActive(!NamesSound() && !NamesBackground());
}

void UISequence::OnChangeProdKinds(int) {
    ShowResourceControl();
    SetProdKeyDropList();
}

void UISequence::OnChangeTarget(int) {
    ShowResourceControl();
}

Ref<Conversation_Sequence> UISequence::ReadForm() const {
    const std::optional<int> number = Strings::ParseInt(InputID->GetText());
    if (!number) return nullptr;

    const auto step = New<Conversation_Sequence>();
    step->SeqId = *number;
    step->IsSkipPoint = SkipToggle->IsOn();
    step->TargetObjectTag = TargetTag(ObjectNameDrop->GetIndex());
    step->ProdTag = ProductionTag(DropProdKinds->GetIndex());
    step->ProductionKey = DropProd->GetChosenText();
    step->Emotion = InputEmotion->GetText();
    step->ScriptKey = step->ProdTag == ProductionTag::Text ? DropScript->GetChosenText() : "";
    step->Value = InputValue->GetText();
    step->ResourceKey = NamesSound()        ? DropResoucesSound->GetChosenText()
                        : NamesBackground() ? DropResourcesBackground->GetChosenText()
                                            : InputResourcesTexture->GetText();
    return step;
}

void UISequence::OnClickClrear() {
    InitInfo();
    ShowActions(false);
}

void UISequence::OnClickCreate() {
    const Ref<Conversation_Sequence> step = ReadForm();
    if (!step) return;
    Production_Manager::Instance()->AddScequence(step);
    OnClickClrear();
}

void UISequence::OnClickModify() {
    if (const auto step = ReadForm()) Production_Manager::Instance()->ModifySequence(_selectedSeq, step);
}

void UISequence::OnClickRemove() {
    if (_selectedSeq) Production_Manager::Instance()->RemoveSequence(_selectedSeq);
}
