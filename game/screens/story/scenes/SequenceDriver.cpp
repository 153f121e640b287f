/*
 * Plays a scenario as a list of steps and an index into it. Each call of Advance initializes the
 * current step if it is new, updates it, and moves the index on once the step reports its end.
 * Steps behind the index may still have tweens running, so pausing is passed on to them. Stage
 * objects are found by tag, and the character widgets and portraits among them are kept in maps,
 * from which each line of text picks its speakers.
 */
#include "game/screens/story/scenes/SequenceDriver.h"

#include "engine/scene/GameObject.h"
#include "engine/text/Strings.h"
#include "engine/ui/Image.h"
#include "game/content/ResourceLoad.h"
#include "game/screens/story/scenes/Sequence_Base.h"
#include "game/ui/figures/UICommonMoveImage.h"

void SequenceDriver::AwakeImpl() {
    UIBase::AwakeImpl();
    // Tags without an object stay out of the maps. An object that is there must carry the
    // component, since FocusSpeakers uses the entries unchecked.
    for (const TargetTag tag : {TargetTag::Left, TargetTag::Right, TargetTag::Center})
        if (const auto target = TargetOf(tag)) _targetCharList.Set(tag, target->GetComponent<UICommonMoveImage>());
    for (const TargetTag tag : {TargetTag::Portrait_Left, TargetTag::Portrait_Right})
        if (const auto target = TargetOf(tag)) _targetPortraitList.Set(tag, target->GetComponent<Image>());
}

Ref<GameObject> SequenceDriver::TargetOf(TargetTag tag) const {
    return TargetObjects.HasIndex(int(tag)) ? TargetObjects[int(tag)] : nullptr;
}

void SequenceDriver::ScenarioInit() {
    // The steps are appended, so a list that is already filled has to go through DestroySteps
    // first, as in Stop.
    _curSeqIndex = 0;
    if (!_currentScenario) return;
    // Records whose kind makes no step are dropped. If the second of three records is such a one,
    // the third ends up at index 1, so the index is not the record's id.
    for (const Ref<Conversation_Sequence>& info : _currentScenario->ListSequence)
        if (const Ref<Sequence_Base> step = Sequence_Base::Create(info)) _listSequence.Add(step);
}

void SequenceDriver::DestroySteps() {
    for (const Ref<Sequence_Base>& step : _listSequence) step->Seq_Destroy();
    _listSequence.Clear();
}

Ref<Sequence_Base> SequenceDriver::CurrentStep() const {
    return _isPlay && _listSequence.HasIndex(_curSeqIndex) ? _listSequence[_curSeqIndex] : nullptr;
}

Ref<Sequence_Base> SequenceDriver::Advance(bool onClient) {
    const Ref<Sequence_Base> step = CurrentStep();
    if (!step) return nullptr;
    // Initialization and first update share a frame. A step that ends at once still takes one
    // call, so five of them take five frames. The step given back may already have ended.
    if (!step->IsInit()) {
        step->Seq_Initialize(TargetOf(step->GetTargetTag()), onClient);
        FocusSpeakers(step);
    }
    step->Seq_Update();
    step->Seq_LateUpdate();
    if (step->Seq_IsEnd()) ++_curSeqIndex;
    return step;
}

void SequenceDriver::SkipStep(const Ref<Sequence_Base>& step) {
    step->Seq_Skip(TargetOf(step->GetTargetTag()));
    FocusSpeakers(step);
}

void SequenceDriver::FocusSpeakers(const Ref<Sequence_Base>& step) {
    if (step->GetProductionTag() != ProductionTag::Text) return;
    // Speakers and emotions are paired by position: "A,#B" with "smile,sad" gives A the smile and
    // B the sad face. An index outside the emotions, such as -1 for someone silent, gives an empty
    // emotion.
    const List<String> speakers = Strings::Split(Strings::Replace(step->GetResourceKey(), "#", ""), ",");
    const List<String> emotions = Strings::Split(step->EmotionKey(), ",");
    const auto emotionOf = [&](int speaker) { return emotions.HasIndex(speaker) ? emotions[speaker] : String(""); };

    for (const Ref<UICommonMoveImage>& widget : _targetCharList.Values()) {
        const int speaker = speakers.IndexOf(widget->ImageKey());
        widget->SetColorActive(speaker >= 0);
        if (speaker < 0) continue;
        widget->GetGameObject()->MoveToLast();
        const String emotion = emotionOf(speaker);
        if (!emotion.IsEmpty() && emotion != widget->EmotionKey()) widget->SetEmotion(emotion);
    }
    for (const Ref<Image>& portrait : _targetPortraitList.Values()) {
        const int speaker = speakers.IndexOf(portrait->GetGameObject()->GetName());
        // A silent portrait has an empty emotion, so speakers is indexed here only with a valid
        // number.
        if (!emotionOf(speaker).IsEmpty())
            portrait->Sprite = ResourceLoad::GetHalfPotraitImage(speakers[speaker], emotionOf(speaker));
        portrait->GetGameObject()->SetActive(speaker >= 0);
    }
}

void SequenceDriver::OnClickNext() {
    const Ref<Sequence_Base> step = CurrentStep();
    if (step && step->GetProductionTag() == ProductionTag::Text) step->Seq_Complete();
}

void SequenceDriver::SetPause(bool isPlay) {
    _isPlay = isPlay;
    Pause_Sequence(isPlay);
}

void SequenceDriver::Pause_Sequence(bool isStop) {
    if (!_listSequence.HasIndex(_curSeqIndex)) return;
    // The current step gets no further updates while _isPlay is false, so this only has to reach
    // the tweens that earlier steps left running. True resumes them, false pauses them.
    for (int index = 0; index < _curSeqIndex; ++index) _listSequence[index]->Seq_Pause(isStop);
}

void SequenceDriver::Stop() {
    // The steps are made anew because used ones keep their init and end flags and would not play a
    // second time.
    _isPlay = false;
    DestroySteps();
    ScenarioInit();
}

void SequenceDriver::Skip_Sequence() {}
