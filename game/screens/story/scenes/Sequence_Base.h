#pragma once

#include "engine/anim/Tween.h"
#include "game/screens/story/Conversation.h"

class GameObject;

/// One step of a scene. Most end as they start, while their tweens run on beside the steps that follow. A step that
/// cannot be played says why in the log, and ends.
class Sequence_Base : public Object {
public:
    /// None for a kind that makes no step.
    static Ref<Sequence_Base> Create(const Ref<Conversation_Sequence>& info);

    /// `onClient` is false in the editor.
    virtual void Seq_Initialize(const Ref<GameObject>& target, bool onClient);
    // Each frame while the step is the current one.
    virtual void Seq_Update();
    virtual void Seq_LateUpdate();
    /// Goes straight to its end, for the editor's jump.
    virtual void Seq_Skip(const Ref<GameObject>& target);
    virtual bool Seq_IsEnd() const;
    /// Takes the driver's new state: true lets the tween play on.
    virtual void Seq_Pause(bool isStop);
    virtual void Seq_Complete();
    virtual void Seq_Destroy();
    virtual bool IsSkipPoint() const;
    /// True while a line is being typed.
    virtual bool IsPlay() const;
    virtual bool IsInit() const;
    virtual Tween GetProductionTween() const;

    void SetSequenceInfo(const Ref<Conversation_Sequence>& info);
    void SetSkipPoint(bool isSkip);

    TargetTag GetTargetTag() const;
    ProductionTag GetProductionTag() const;
    String GetResourceKey() const;
    int SeqIndex() const;
    String EmotionKey() const;

protected:
    /// The start of a step that needs a target. Without one it fails, and gives false.
    bool Begin(const Ref<GameObject>& target);
    void Fail(const String& reason);
    /// The record's value as it is written; empty for none.
    String ValueText() const;

    bool _isInit = false;
    Tween _production;
    Ref<Conversation_Sequence> _dataSeq;
    bool _isSkipPoint = false;
    bool _isEnd = false;
    bool _isPlay = false;
    Ref<GameObject> _targetObj;
};
