#include "game/devtools/story/ProductionController.h"

#include "engine/draw/Display.h"
#include "engine/object/Enum.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/devtools/story/Production_Manager.h"
#include "game/screens/story/scenes/Sequences.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/figures/UICommonMoveImage.h"

void StoryTool_Init::OnCreate() {
    Table_Manager::Instance()->Init();
    TextManager::Instance()->Init();
    Production_Manager::Instance()->LoadDocuments();
}

void ProductionController::AwakeImpl() {
    SequenceDriver::AwakeImpl();
    const Ref<Production_Manager> store = Production_Manager::Instance();
    store->Init();
    store->SetChangeCallback({this, &ProductionController::SetScenario});
    Sequence_Text::EditorLines = {this, [store](const String& key) { return store->GetConversationText(key); }};
    SendMessage(MessageID::Call_Audio_Ready);

    StartButton->Clicked.Add(this, &ProductionController::SetScenario);
    NextButton->Clicked.Add(this, &ProductionController::OnClickNext);
    for (const Ref<UICommonMoveImage>& character : _targetCharList.Values())
        store->SetChangeStoryPosCallback({character, &UICommonMoveImage::ModifyStoryPosition});
    store->SetSelectCallback(
        {this, [this](const Ref<Conversation_Sequence>& step) { _curSelectedSeqIndex = step->SeqId; }});
}

void ProductionController::OnFrame() {
    SetScenarioStateInfo();
    Advance(false);
}

void ProductionController::SetScenario() {
    DestroySteps();
    for (const Ref<UICommonMoveImage>& character : _targetCharList.Values()) character->RemoveTarget();
    const Ref<Production_Manager> store = Production_Manager::Instance();
    _currentScenario = store->GetCurrentScenario();
    store->SetCurScenarioFileName(_currentScenario ? _currentScenario->ScenarioName + ".xlsx" : String(""));
    if (!_currentScenario) return;

    ClearStage();
    ScenarioInit();
    _isPlay = true;
}

void ProductionController::ClearStage() {
    for (const TargetTag tag : {TargetTag::Background, TargetTag::ECG}) {
        const Ref<Image> picture = TargetOf(tag)->GetComponent<Image>();
        picture->SetColor(Color::White);
        picture->Sprite = nullptr;
    }
    TargetOf(TargetTag::ECG)->SetActive(false);
    TargetOf(TargetTag::ScreenChange)->SetActive(false);
    SendMessage(MessageID::Call_Audio_StopBGM);

    for (const auto& label : TargetOf(TargetTag::TextBox)->GetComponentsInChildren<Label>(Search::IncludeInactive))
        label->SetText("");
    for (const auto& [tag, portrait] : _targetPortraitList) {
        portrait->SetColor(Color::White);
        portrait->GetGameObject()->SetName(EnumName(tag)); // the steps name it after whom it shows
    }
}

void ProductionController::Skip_Sequence() {
    SetScenario();
    if (_curSelectedSeqIndex < 1 || _curSelectedSeqIndex >= _listSequence.Count()) return;
    _curSeqIndex = _curSelectedSeqIndex - 1;
    for (int index = 0; index < _curSeqIndex; ++index) SkipStep(_listSequence[index]);
    Tween::StopAll();
    ShowToast("지점 재생 로드 완료", Timing::AtOnce);
}

void ProductionController::SetScenarioStateInfo() {
    const bool plays = CurrentStep() && _currentScenario->ListSequence.HasIndex(_curSeqIndex);
    const auto row = plays ? _currentScenario->ListSequence[_curSeqIndex] : nullptr;
    PlayState->SetText(CurrentStep() ? "Play" : "Stop");
    CurSequence->SetText(row ? Format("{0} / {1}", row->SeqId, row->ProdTag) : "");
    FileName->SetText(Production_Manager::Instance()->GetCurScenarioFileName());
    Resoulution->SetText(Format("{0} / {1}", Display::GetWidth(), Display::GetHeight()));
    SelectedSequence->SetText(Format("선택된 시퀸스ID : {0}", _curSelectedSeqIndex));
}
