/*
 * Plays a scene from its opening message to its closing report. Open loads the scenario and lifts
 * the black cover, StartScenario marks it as running, and OnFrame advances the steps until
 * _curSeqIndex reaches the end of _listSequence. Finish and ScenarioEnd then close the screen and
 * announce the end. A skip only moves the index to the end, so it leaves by the same way. _isPause
 * holds the steps while the log is open, and _question allows one skip question at a time.
 */
#include "game/screens/story/scenes/UIStoryViewer.h"

#include "engine/scene/GameObject.h"
#include "engine/task/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/player/TutorialDataManager.h"
#include "game/screens/story/StoryManager.h"
#include "game/screens/story/scenes/Sequences.h"
#include "game/screens/story/scenes/UIStoryScript_List.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/tables/GuideTables.h"
#include "game/tables/StoryTables.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/ScreenCloser.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

constexpr float EpisodeOpeningSeconds = 1;
constexpr float CoverSeconds = 0.5f;
constexpr float AutoSeconds = 2;

} // namespace

void UIStoryViewer::PlayOver(const String& scenarioName, Timing timing) {
    OpenPopup(WindowUIName::StoryViewer,
              {{Call_StoryViewer, scenarioName},
               {Call_StoryView_MultyUI_Eanble, false},
               {Call_StoryView_SingleUI_Eanble, true},
               {Call_StoryView_UI_Production_Enable, false}},
              timing);
}

void UIStoryViewer::OnDestroyImpl() {
    SequenceDriver::OnDestroyImpl();
    DropQuestion();
}

void UIStoryViewer::AddMessageListener() {
    SequenceDriver::AddMessageListener();
    AddListener({Event_Story_EnterViewer, Call_StoryViewer, Call_StoryView_UI_Force_Eanble,
                 Call_StoryView_MultyUI_Eanble, Call_StoryView_SingleUI_Eanble, Call_StoryView_UI_Production_Enable,
                 Call_UI_Pop, Event_UI_Hide, Call_Popup_HideAllPopup});
    SkipButton->Clicked.Add(this, &UIStoryViewer::OnclickSkip);
    SingleSkipButton->Clicked.Add(this, &UIStoryViewer::OnClickSingleSkip);
    NextButton->Clicked.Add(this, [this] { OnClickNext(); });
    AutoButton->Clicked.Add(this, &UIStoryViewer::OnClickAuto);
    ScriptButton->Clicked.Add(this, &UIStoryViewer::OnClickScript);
}

void UIStoryViewer::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    SequenceDriver::OnMessage(msgID, sender, data);
    if (_isEnd) return; // the next viewer is meant
    const bool enable = data.As<bool>().value_or(false);
    switch (msgID) {
    case Event_Story_EnterViewer:
        if (const auto episode = data.As<Table_Story_low>()) Open(episode->story_file_name, episode);
        break;
    case Call_StoryViewer: return Open(data.As<String>(), nullptr);
    case Call_StoryView_UI_Force_Eanble: return RightTop_UI->SetActive(enable);
    case Call_StoryView_MultyUI_Eanble: return Multy_UI->SetActive(enable);
    case Call_StoryView_SingleUI_Eanble: return Single_UI->SetActive(enable);
    case Call_StoryView_UI_Production_Enable: return EnableProduction(enable);
    case Call_Popup_HideAllPopup: return DropQuestion(); // it goes without an answer
    // Closing the log arrives here and lets OnFrame go on; nothing else clears _isPause.
    case Call_UI_Pop:
    case Event_UI_Hide: _isPause = false; break;
    default: break;
    }
}

void UIStoryViewer::OnFirstFrame() {
    // Closed by the back key, a scene would never say that it has ended.
    SendMessageImmediate(Call_BackKey_SetManual, GetGameObject()->GetName());
}

void UIStoryViewer::Open(const String& scenarioName, const Ref<Table_Story_low>& episode) {
    // Only the first call counts: a viewer plays one scenario in its life, and a second name is
    // ignored even if the first was not found.
    if (std::exchange(_isUIInit, true)) return;
    _currentScenario = StoryManager::Instance()->GetScenario(scenarioName);
    if (!_currentScenario) {
        // Without steps it ends in its first frame, and without the row it earns nothing.
        _isUIProdEnable = false;
        return LogManager::LogError(
            fmt::format("{} File Not Exist : [ {} ]", episode ? "Story" : "Tutorial", scenarioName));
    }
    _tableStory = episode;
    ScenarioInit();
    BlackScreen->SetEnabled(_isUIProdEnable);
    if (!_isUIProdEnable) return StartScenario();
    Tween::Fade(BlackScreen, 0, episode ? EpisodeOpeningSeconds : CoverSeconds)
        .OnComplete(this, &UIStoryViewer::StartScenario);
}

// Before Open the list is empty, so only the flag is kept and Open then starts without a cover.
// After Open, switching production off while the cover is still fading starts the scene at once.
void UIStoryViewer::EnableProduction(bool enable) {
    _isUIProdEnable = enable;
    BlackScreen->SetEnabled(enable);
    if (!enable && !_isPlay && !_listSequence.IsEmpty()) StartScenario();
}

/// A background that comes before the first line is there from the start.
void UIStoryViewer::ScenarioInit() {
    SequenceDriver::ScenarioInit();
    const auto line =
        _listSequence.Find([](const auto& step) { return step->GetProductionTag() == ProductionTag::Text; });
    const auto scenery =
        _listSequence.Find([](const auto& step) { return step->GetTargetTag() == TargetTag::Background; });
    // With the first background at 0 and the first line at 3, the picture is put up now; with the
    // background at 5 it is left to its own step. In a scene without lines the first background is
    // used wherever it stands.
    if (!scenery || (line && scenery->SeqIndex() >= line->SeqIndex())) return;

    const Ref<Image> background = TargetOf(TargetTag::Background)->GetComponent<Image>();
    background->Sprite = ResourceLoad::GetStoryBackgroundImage(scenery->GetResourceKey());
    // Opaque white shows the sprite as it is, whatever tint or alpha the image had before.
    background->SetColor({1, 1, 1, 1});
    background->GetGameObject()->SetActive(true);
}

void UIStoryViewer::StartScenario() {
    _isPlay = true;
    LogManager::Log("Story.StartScenario: id=" + (_tableStory ? std::to_string(_tableStory->id) : "NULL"));
    storyStartTime = TimeManager::GetRealTimeSec();
}

void UIStoryViewer::OnFrame() {
    if (!_isUIInit || _isEnd) return;
    // Tested before the pause, so a scene that has run out or been skipped ends even while
    // _isPause is set.
    if (_curSeqIndex >= _listSequence.Count()) return Finish();
    if (_isPause) return;
    if (const Ref<Sequence_Base> step = Advance(true)) WaitForPlayer(step);
}

// A line waits when it stands whole in the text box but its step has not ended. The auto time is
// cleared whenever that is not so or auto is off, so each line gets its full two seconds: frames
// of 0.5 seconds add up to 2 in the fourth, which calls Seq_Complete. That ends the step, as
// nothing is left to type.
void UIStoryViewer::WaitForPlayer(const Ref<Sequence_Base>& step) {
    const bool waits = step->GetTargetTag() == TargetTag::TextBox && !step->IsPlay() && !step->Seq_IsEnd();
    Carot->SetActive(waits);
    if (!waits || !_isAuto) {
        _autoOffsetTime = 0;
        return;
    }
    _autoOffsetTime += Time::GetDelta(Clock::Real);
    if (_autoOffsetTime < AutoSeconds) return;
    _autoOffsetTime = 0;
    step->Seq_Complete();
}

void UIStoryViewer::Finish() {
    // Set first, so that OnFrame cannot finish the scene again while the tween runs.
    _isEnd = true;
    DropQuestion();
    if (!_isUIProdEnable) return ScenarioEnd();
    Tween::Fade(BlackScreen, 0, CoverSeconds).OnComplete(this, &UIStoryViewer::ScenarioEnd);
}

void UIStoryViewer::ScenarioEnd() {
    GetGameObject()->AddComponent<ScreenCloser>(); // the log may lie above
    SendMessageImmediate(Event_Story_ScenarioEnd, _tableStory);
    LogManager::Log("Story.ScenarioEnd");
    if (_tableStory)
        GameNimblaMgr::SendSDKStoryFlow(_tableStory->id, clickSkipTime > 0, storyStartTime,
                                        TimeManager::GetRealTimeSec());
}

void UIStoryViewer::OnClickAuto() {
    _isAuto = !_isAuto;
    AutoText->SetColor(_isAuto ? Color{1, 1, 1, 1} : AutoTextColor);
    AutoImage->Sprite = AutoSprite[_isAuto ? 0 : 1];
    _autoOffsetTime = 0;
}

void UIStoryViewer::OnClickScript() {
    if (_isEnd || _isPause) return;
    const int column = Conversation_Text::CurrentColumn();
    const List<Ref<UIStoryStript_List_Item::ScriptInfo>> script;
    for (const Ref<Sequence_Base>& step : _listSequence) {
        const Ref<Sequence_Text> text = step.As<Sequence_Text>();
        // Text steps without a key, and below those without a row, are left out of the log rather
        // than shown blank.
        if (!text || text->GetScriptKey().IsEmpty()) continue;
        const Ref<Conversation_Text> line = StoryManager::Instance()->GetScriptText(text->GetScriptKey());
        if (!line) continue;
        script.Add(New<UIStoryStript_List_Item::ScriptInfo>());
        script.Last()->PortraitImangeKey = line->ResourceKey;
        script.Last()->Talker = line->TalkerIn(column);
        script.Last()->Talk = line->TalkIn(column);
    }
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    OpenPopup(WindowUIName::StoryScript, {{Event_Story_EnterScript, script}});
    _isPause = true;
}

// The steps go on behind this question, as OnFrame does not look at _question. If the scene ends
// first, Finish takes the question away.
void UIStoryViewer::OnclickSkip() {
    if (_isEnd || _question) return;
    LogManager::Log("Story.OnclickSkip");
    AskToSkip(nullptr);
}

void UIStoryViewer::OnClickSingleSkip() {
    if (_isEnd || _question) return;
    LogManager::Log("Story.OnClickSingleSkip");
    TimeManager::Pause();
    // Remembers the pause made here, so that ResumeTime undoes it once, be it after an answer or
    // from DropQuestion.
    _holdsTime = true;
    AskToSkip({this, [this](bool yes) {
                   if (yes) LogNimblaSkipTutorial();
                   ResumeTime();
               }});
}

void UIStoryViewer::AskToSkip(const Callback<void(bool)>& onAnswer) {
    clickSkipTime = TimeManager::GetRealTimeSec();
    _question = New<Msg_Popup>();
    _question->Title = TextManager::GetText("ui_skip");
    _question->Text = TextManager::GetText("ui_story_skip_notice");
    _question->YesText = TextManager::GetText("ui_ok");
    _question->NoText = TextManager::GetText("ui_cancel");
    // The answer clears _question first, so DropQuestion will not try to hide a popup that has
    // been answered. Yes moves the index past the last step: with 12 steps it becomes 12, and the
    // next OnFrame calls Finish. No leaves the index alone.
    _question->CallBack = {this, [this, onAnswer](bool yes, int) {
                               _question = nullptr;
                               if (yes) _curSeqIndex = _listSequence.Count();
                               onAnswer(yes);
                           }};
    SendMessage(Call_Popup_ShowDialog_YesNo, _question);
}

/// The question goes with its scene, and time runs on as after an answer.
void UIStoryViewer::DropQuestion() {
    // Swapping in null lets this run twice, as when OnDestroyImpl follows Finish; the second time
    // sends nothing.
    if (_question) SendMessage(Call_Popup_HidePopup, std::exchange(_question, nullptr));
    ResumeTime();
}

void UIStoryViewer::ResumeTime() {
    if (std::exchange(_holdsTime, false)) TimeManager::Resume();
}

void UIStoryViewer::LogNimblaSkipTutorial() const {
    const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();
    const Ref<Table_Tutorial> step = tutorials->CurrentTutorial;
    // Nothing is reported without a current step or with a tutorial_id of 0. The report names the
    // step by its own id, not by tutorial_id.
    if (step && step->tutorial_id != 0) tutorials->ReportStepEnd(step->id, TutorialDataManager::FlowAction::Skip);
}
