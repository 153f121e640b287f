/*
 * Turns a scenario record into a step object and holds what the kinds of step share. A step is
 * created with its record, initialized on a stage object, updated each frame, and polled for its
 * end flag. The tween kept in _production is the one that pausing, completing and destroying act
 * on. Derived kinds override single stages of this life and use Begin and Fail to handle a missing
 * target.
 */
#include "game/screens/story/scenes/Sequence_Base.h"

#include "engine/object/Enum.h"
#include "engine/scene/GameObject.h"
#include "engine/ui/Image.h"
#include "game/core/LogManager.h"
#include "game/screens/story/scenes/Sequences.h"

namespace {

Ref<Sequence_Base> MakeStep(ProductionTag kind) {
    switch (kind) {
    case ProductionTag::Color: return New<Sequence_Color>();
    case ProductionTag::Fade: return New<Sequence_Fade>();
    case ProductionTag::Move: return New<Sequence_Move>();
    case ProductionTag::Shake: return New<Sequence_Shake>();
    case ProductionTag::Text: return New<Sequence_Text>();
    case ProductionTag::BGM: return New<Sequence_BGM>();
    case ProductionTag::SoundEffect: return New<Sequence_SoundEffect>();
    case ProductionTag::ScreenOut: return New<Sequence_OutScreen>();
    case ProductionTag::ScreenIn: return New<Sequence_InScreen>();
    case ProductionTag::Delay: return New<Sequence_Delay>();
    default: return nullptr;
    }
}

} // namespace

Ref<Sequence_Base> Sequence_Base::Create(const Ref<Conversation_Sequence>& info) {
    const Ref<Sequence_Base> step = MakeStep(info->ProdTag);
    // The getters read the record unchecked, so it has to be in place before anyone uses the step.
    if (step) step->SetSequenceInfo(info);
    return step;
}

void Sequence_Base::Seq_Initialize(const Ref<GameObject>& target, bool) {
    _isInit = true;
    // A tween left from an earlier run is brought to its end first, so that two do not work on the
    // same object.
    std::exchange(_production, {}).Complete();
    // Steps may have hidden the object, as the cover is after a fade-in, so it is shown again
    // here.
    if (target) target->SetActive(true);
    _targetObj = target;
    // A skip point counts only until its step starts; the record keeps its own mark.
    _isSkipPoint = false;
}

bool Sequence_Base::Begin(const Ref<GameObject>& target) {
    // The call names the base class on purpose. A virtual call would enter the derived
    // Seq_Initialize, which calls Begin again without end.
    Sequence_Base::Seq_Initialize(target, true);
    if (!target) Fail("there is no object " + EnumName(GetTargetTag()));
    return bool(target);
}

void Sequence_Base::Fail(const String& reason) {
    LogManager::LogError(fmt::format("Story step {} ({}): {}", SeqIndex(), EnumName(GetProductionTag()), reason));
    // Ending the step lets the scenario go on past a faulty record.
    _isEnd = true;
}

void Sequence_Base::Seq_Update() {}

void Sequence_Base::Seq_LateUpdate() {}

void Sequence_Base::Seq_Skip(const Ref<GameObject>&) {
    _isEnd = true;
}

bool Sequence_Base::Seq_IsEnd() const {
    return _isEnd;
}

void Sequence_Base::Seq_Pause(bool isStop) {
    if (isStop) _production.Resume();
    else _production.Pause();
}

void Sequence_Base::Seq_Complete() {
    _production.Complete();
}

void Sequence_Base::Seq_Destroy() {
    std::exchange(_production, {}).Stop();
    // The cover and the box keep their pictures, which no step would bring back.
    const bool loadsPicture = GetTargetTag() != TargetTag::ScreenChange && GetTargetTag() != TargetTag::TextBox;
    // A step that was never initialized has no target, so it clears no picture.
    if (const Ref<Image> image = _targetObj && loadsPicture ? _targetObj->GetComponent<Image>() : nullptr)
        image->Sprite = nullptr;
}

bool Sequence_Base::IsSkipPoint() const {
    return _isSkipPoint;
}

bool Sequence_Base::IsPlay() const {
    return _isPlay;
}

bool Sequence_Base::IsInit() const {
    return _isInit;
}

Tween Sequence_Base::GetProductionTween() const {
    return _production;
}

void Sequence_Base::SetSequenceInfo(const Ref<Conversation_Sequence>& info) {
    _dataSeq = info;
    _isSkipPoint = info->IsSkipPoint;
}

void Sequence_Base::SetSkipPoint(bool isSkip) {
    _isSkipPoint = isSkip;
}

TargetTag Sequence_Base::GetTargetTag() const {
    return _dataSeq->TargetObjectTag;
}

ProductionTag Sequence_Base::GetProductionTag() const {
    return _dataSeq->ProdTag;
}

String Sequence_Base::GetResourceKey() const {
    return _dataSeq->ResourceKey;
}

int Sequence_Base::SeqIndex() const {
    return _dataSeq->SeqId;
}

String Sequence_Base::EmotionKey() const {
    return _dataSeq->Emotion;
}

String Sequence_Base::ValueText() const {
    // Values of other types are turned into text too, so the steps can parse numbers from it in
    // one way.
    return _dataSeq->Value ? _dataSeq->Value.ToString() : "";
}
