#pragma once

#include "game/screens/story/scenes/Sequence_Base.h"

class Graphic;
class Image;
class Label;

/// What tinting and fading share: they first put up the picture that the record names.
class Sequence_Picture : public Sequence_Base {
protected:
    /// The target's graphics that are to change.
    List<Ref<Graphic>> Gather();

    Ref<Image> _face; // among them, if the target is a character

private:
    List<Ref<Graphic>> GatherBackground();
    List<Ref<Graphic>> GatherPortrait();
    List<Ref<Graphic>> GatherCharacter();
};

class Sequence_Color : public Sequence_Picture {
public:
    enum class ColorProduction { White, Black, Half, White_Slow, Black_Slow };

    void Seq_Initialize(const Ref<GameObject>& target, bool onClient) override;
    void Seq_Skip(const Ref<GameObject>& target) override;

private:
    void Tint(const List<Ref<Graphic>>& graphics, bool atOnce);
};

/// Of graphics, or of the music where the target is `BGM`.
class Sequence_Fade : public Sequence_Picture {
public:
    enum class FadeProduction { Out_Immedi, In_Immedi, In, Out };

    void Seq_Initialize(const Ref<GameObject>& target, bool onClient) override;
    void Seq_Skip(const Ref<GameObject>& target) override;

private:
    void Fade(const Ref<GameObject>& target, bool atOnce);
};

/// Takes its target from its place to a point outside. A character has left when it gets there.
class Sequence_Move : public Sequence_Base {
public:
    void Seq_Initialize(const Ref<GameObject>& target, bool onClient) override;
    void Seq_Skip(const Ref<GameObject>& target) override;
};

class Sequence_Shake : public Sequence_Base {
public:
    void Seq_Initialize(const Ref<GameObject>& target, bool onClient) override;
    void Seq_Complete() override;

private:
    Vector3 _oriPos;
};

/// Types a line and waits. The first `Seq_Complete` shows it whole; one after that ends the step.
class Sequence_Text : public Sequence_Base {
public:
    /// Where the lines come from in the editor, which sets it.
    static inline Callback<Ref<Conversation_Text>(const String& key)> EditorLines;

    void Seq_Initialize(const Ref<GameObject>& target, bool onClient) override;
    void Seq_Update() override;
    void Seq_Skip(const Ref<GameObject>& target) override;
    void Seq_Complete() override;
    void Seq_Destroy() override;

    String GetScriptKey() const;

private:
    void ShowTalker(const Ref<Label>& label) const;
    /// Empty for a line without a voice.
    String VoicedSpeaker() const;
    void PlayVoice() const;
    void ShowCharacters(int count);

    Ref<Label> _targetText;
    String _outString;
    Ref<Conversation_Text> _texData;
    int _curTextIndex = 0;
    float _deltaTime = 0;
    int _langIndex = 0;
    Tween _ending;
};

class Sequence_BGM : public Sequence_Base {
public:
    void Seq_Initialize(const Ref<GameObject>& target, bool onClient) override;
    void Seq_Skip(const Ref<GameObject>& target) override;
};

class Sequence_SoundEffect : public Sequence_Base {
public:
    void Seq_Initialize(const Ref<GameObject>& target, bool onClient) override;
};

/// What covering and uncovering the screen share. Both wait for their fade.
class Sequence_Screen : public Sequence_Base {
protected:
    /// From the opposite alpha. A cover that has become clear is switched off.
    void FadeCover(const Ref<GameObject>& target, float alpha);
};

class Sequence_OutScreen : public Sequence_Screen {
public:
    void Seq_Initialize(const Ref<GameObject>& target, bool onClient) override;
};

class Sequence_InScreen : public Sequence_Screen {
public:
    void Seq_Initialize(const Ref<GameObject>& target, bool onClient) override;
    void Seq_Skip(const Ref<GameObject>& target) override;
};

class Sequence_Delay : public Sequence_Base {
public:
    void Seq_Initialize(const Ref<GameObject>& target, bool onClient) override;
    void Seq_Update() override;
    void Seq_LateUpdate() override;
    void Seq_Complete() override;

private:
    float Duration() const;

    float _delayTime = 0;
};
