#pragma once

#include "engine/ui/Control.h"

class Image;
class Label;
struct InputEvent;

/// One line of text that the player edits. A tap gives it the focus, which only one has at a time. Enter, Escape, a
/// press elsewhere and being hidden end the editing; what has been typed stays in any case.
class TextInput final : public Control {
public:
    /// A plain label that shows the text. The input sets its text, wrapping, overflow and vertical alignment.
    Ref<Label> TextLabel;

    /// Enabled while there is no text.
    Ref<Label> Placeholder;

    /// In UTF-16 units; 0 for no limit. What would go beyond it is left out.
    int Limit = 0;

    Event<void()> EditBegan;

    /// Also for a change made by code.
    Event<void(const String&)> Changed;

    /// With the text, and whether it was Enter that ended the editing.
    Event<void(const String&, bool)> EditEnded;

    /// Never none. Line breaks and tabs become spaces, and other control characters are dropped.
    String GetText() const { return _text; }
    void SetText(const String& text);

    bool HasFocus() const;

    /// With the caret at the end. Nothing happens unless the input is usable.
    void BeginEdit();
    void EndEdit() { Finish(false); }

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnCreate() override { Show(); }
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;

private:
    void Begin(int caret);
    void Finish(bool byEnter);
    void TakeOverComposition();
    void OnPressAnywhere(const PointerEvent& event);

    void ReadEvents();
    void Take(const InputEvent& event);
    void TakeKey(const InputEvent& event);
    void MoveCaret(int position);
    void Insert(const String& text) { Replace(_caret, _caret, text); }
    void Replace(int start, int end, const String& text);

    void Show();
    void ScrollToCaret();
    void PlaceMarks();
    Ref<Image> AddMark(const String& name) const;

    // Positions count UTF-16 units.
    String _text = "";
    int _caret = 0;
    String _composition; // what an input method has not confirmed yet; it is shown before the caret
    int _firstShown = 0;
    float _shownWidth = 0;

    Ref<Image> _caretMark;
    Ref<Image> _compositionMark;
    double _blinkStart = 0;
    int _readFrame = 0; // the last one whose events have been taken
};
