/*
 * Edits one line of text: input events become replacements of a range in Replace, which sets the
 * caret, redraws and reports. A weak reference shared by the whole file holds the input with the
 * focus, and beginning in one first ends the other. Text that an input method has not confirmed is
 * kept apart and joined in only for display. Events are read once a frame, in OnFrame or earlier
 * if something is pressed, and OnLateFrame then places the marks. Handlers can change focus or
 * text, so the focus is checked again where work goes on after a report.
 */
#include "engine/ui/TextInput.h"

#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/text/Strings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"

namespace {

constexpr float MarkThickness = 2;
constexpr double BlinkSeconds = 1;

Weak<TextInput> focused;

// Works on UTF-16 units, where the halves of a surrogate pair lie above 0x9F and pass. A carriage
// return is dropped, so "a\r\nb" becomes "a b" with a single space.
String AsOneLine(const String& text) {
    std::u16string line;
    for (const char16_t unit : ToUtf16(text)) {
        if (unit == u'\n' || unit == u'\t' || unit == u'\u2028' || unit == u'\u2029') line += u' ';
        else if (unit >= u' ' && (unit < 0x7F || unit > 0x9F)) line += unit;
    }
    return ToUtf8(line);
}

/// What a key types by itself during a composition is one ASCII character.
bool IsConfirmed(const InputEvent& event) {
    return event.kind == InputEvent::Kind::Text && event.text.Str().size() > 1;
}

/// The nearest position at or before this one that is not inside a character.
int StartOfCharacter(const String& text, int position) {
    return Strings::Left(text, position).Length();
}

/// The nearest position at or behind this one that is not inside a character.
int EndOfCharacter(const String& text, int position) {
    return text.Length() - Strings::Substring(text, position).Length();
}

int NearestTo(float x, const List<float>& places) {
    const std::span<float> all = places.View();
    return std::ranges::min_element(all, {}, [&](float place) { return std::abs(place - x); }) - all.begin();
}

Rect OnScreen(const Ref<GameObject>& object) {
    const Rect rect = object->GetTransform()->GetRect();
    return Rect::Between(Canvas::LocalToScreen(object, rect.Min()), Canvas::LocalToScreen(object, rect.Max()));
}

void Place(const Ref<Image>& mark, Rect area) {
    mark->GetTransform()->SetSize(area.Size());
    mark->GetTransform()->SetLocalPosition(WithZ(area.Center()));
}

} // namespace

void TextInput::SetText(const String& text) {
    if (text.Str() == _text.Str()) return;
    _composition = nullptr;
    Replace(0, _text.Length(), text);
}

bool TextInput::HasFocus() const {
    return focused.Identity() == this;
}

void TextInput::BeginEdit() {
    Begin(_text.Length());
}

void TextInput::OnPointerClick(const PointerEvent& event) {
    if (!TextLabel) return BeginEdit();
    // Comes before the measuring: while a composition is shown, places behind it do not match
    // positions in the text.
    TakeOverComposition();
    const float x = Canvas::ScreenToLocal(TextLabel->GetGameObject(), event.position).x;
    // The label starts at the first unit shown, so place 3 with 5 units scrolled away is position
    // 8.
    const int caret = EndOfCharacter(_text, _firstShown + NearestTo(x, TextLabel->MeasureCaretPlaces()));
    if (HasFocus()) MoveCaret(caret);
    else Begin(caret);
}

void TextInput::OnFrame() {
    if (!IsUsable()) EndEdit();
    ReadEvents();
}

void TextInput::OnLateFrame() {
    if (!HasFocus()) return;
    // Repeated each frame, so that the area follows the object and entry resumes after
    // TakeOverComposition has stopped it.
    Input::StartTextEntry(OnScreen(GetGameObject()));
    if (!TextLabel) return;
    if (TextLabel->GetTransform()->GetWidth() != _shownWidth) ScrollToCaret();
    PlaceMarks();
}

void TextInput::OnDisable() {
    Control::OnDisable();
    EndEdit();
}

void TextInput::Begin(int caret) {
    if (HasFocus() || !IsUsable()) return;
    if (const Ref<TextInput> other = focused.Lock()) other->EndEdit();
    if (focused || !IsUsable()) return; // the other's handler has decided otherwise

    focused = this;
    // Events of this frame may be older than the focus, so ReadEvents skips them.
    _readFrame = Time::GetFrame();
    Pointer::AddPressListener({this, &TextInput::OnPressAnywhere});
    Input::StartTextEntry(OnScreen(GetGameObject()));
    // The other's handler may have shortened the text since the caret was chosen.
    MoveCaret(std::min(caret, _text.Length()));
    Report(EditBegan);
}

void TextInput::Finish(bool byEnter) {
    // Done while the focus is still here, as it can report a change. A handler of that may end the
    // editing itself, hence the check that follows.
    TakeOverComposition();
    if (!HasFocus()) return;

    focused = nullptr;
    Pointer::RemovePressListener({this, &TextInput::OnPressAnywhere});
    Input::StopTextEntry();
    for (const Ref<Image>& mark : {_caretMark, _compositionMark})
        if (mark) mark->SetEnabled(false);
    Show();
    Report(EditEnded, _text, byEnter);
}

/// In Korean the last syllable is still being composed when the player taps elsewhere.
void TextInput::TakeOverComposition() {
    if (_composition.IsEmpty()) return;
    Input::StopTextEntry(); // else the input method goes on with it
    // Emptied first, since inserting shows the text with whatever composition there is.
    Insert(std::exchange(_composition, nullptr));
}

void TextInput::OnPressAnywhere(const PointerEvent& event) {
    ReadEvents(); // presses are handled before the frame hooks
    if (!event.hit || !event.hit->IsWithin(GetGameObject())) EndEdit();
}

void TextInput::ReadEvents() {
    if (!HasFocus() || std::exchange(_readFrame, Time::GetFrame()) == Time::GetFrame()) return;
    const std::span<const InputEvent> arrived = Input::ViewEvents();
    std::vector<InputEvent> events(arrived.begin(), arrived.end());
    // For Return and then a confirmed syllable, the partition puts the syllable here and Return
    // behind it: the syllable is inserted, the composition is empty, and Return can finish. With
    // no confirmed text to come, Take ignores the key.
    for (auto event = events.begin(); event != events.end(); ++event) {
        // A key that ends a composition arrives before the text that is confirmed because of it.
        if (event->kind == InputEvent::Kind::KeyDown && !_composition.IsEmpty())
            std::stable_partition(event, events.end(), IsConfirmed);
        if (HasFocus() && Pointer::IsEnabled()) Take(*event);
    }
}

void TextInput::Take(const InputEvent& event) {
    switch (event.kind) {
    case InputEvent::Kind::Text: _composition = nullptr; return Insert(event.text);
    case InputEvent::Kind::Composition: _composition = AsOneLine(event.text); return MoveCaret(_caret);
    case InputEvent::Kind::KeyDown:
        if (_composition.IsEmpty()) TakeKey(event); // else the keys are the input method's
        return;
    default: return;
    }
}

void TextInput::TakeKey(const InputEvent& event) {
    // One unit back or on can land inside a surrogate pair. With the caret at 2 behind a lone
    // emoji of two units, 1 becomes 0, so Backspace removes both halves.
    const int before = StartOfCharacter(_text, _caret - 1);
    const int behind = EndOfCharacter(_text, _caret + 1);
    switch (event.key) {
    case KeyCode::Left: return MoveCaret(before);
    case KeyCode::Right: return MoveCaret(behind);
    case KeyCode::Home: return MoveCaret(0);
    case KeyCode::End: return MoveCaret(_text.Length());
    case KeyCode::Backspace: return Replace(before, _caret, "");
    case KeyCode::Delete: return Replace(_caret, behind, "");
    case KeyCode::Return: return Finish(true);
    case KeyCode::Escape: return Finish(false);
    case KeyCode::V:
        if (event.control) Insert(Device::GetClipboard());
        return;
    default: return;
    }
}

void TextInput::MoveCaret(int position) {
    _caret = position;
    _blinkStart = Time::GetNow(Clock::Real);
    Show();
}

void TextInput::Replace(int start, int end, const String& text) {
    const String tail = Strings::Substring(_text, end);
    const String added = AsOneLine(text);
    // What follows the range is kept, and the addition gets the room that is left: with a limit of
    // 10, inserting at 3 into 8 units leaves 10 - 3 - 5 = 2.
    const String head =
        Strings::Left(_text, start) + (Limit > 0 ? Strings::Left(added, Limit - start - tail.Length()) : added);
    const String earlier = std::exchange(_text, head + tail);
    MoveCaret(head.Length());
    if (_text != earlier) Report(Changed, _text);
}

void TextInput::Show() {
    if (Placeholder) Placeholder->SetEnabled(_text.IsEmpty() && _composition.IsEmpty());
    if (!TextLabel) return;
    TextLabel->SetWrapping(false);
    TextLabel->SetVerticalAlignment(VerticalTextAlignment::Middle);
    // With the focus, ScrollToCaret cuts the text to fit, and must measure it without an ellipsis.
    TextLabel->SetOverflow(HasFocus() ? TextOverflow::RunOver : TextOverflow::Ellipsis);
    if (HasFocus()) return ScrollToCaret();
    _firstShown = 0;
    TextLabel->SetText(_text);
}

/// Gives the label as many whole characters around the caret as fit, and moves them no further than it must.
void TextInput::ScrollToCaret() {
    const String whole = Strings::Left(_text, _caret) + _composition + Strings::Substring(_text, _caret);
    TextLabel->SetText(whole);
    _shownWidth = TextLabel->GetTransform()->GetWidth();
    // Without a width yet, everything is shown; OnLateFrame scrolls again once the width differs.
    const float room = _shownWidth > 0 ? _shownWidth : INFINITY;

    const List<float> measured = TextLabel->MeasureCaretPlaces();
    const std::span<const float> places = measured.View();
    const int caret = std::min<int>(_caret + _composition.Length(), places.size() - 1);
    const auto firstThatShows = [&](float x) -> int {
        return std::ranges::lower_bound(places, x - room) - places.begin();
    };
    // Goes back only if the caret lies before the piece, or if room would stay empty behind the
    // end of the text.
    const int first = std::min({_firstShown, caret, firstThatShows(places.back())});
    // Then goes on until the caret fits. With places 10 apart, a room of 50 and 12 units, a caret
    // at 9 needs the first place from 90 - 50, which is 4. The end is then the last place up to 40
    // + 50, so units 4 to 8 are shown.
    _firstShown = EndOfCharacter(whole, std::max(first, firstThatShows(places[caret])));

    const int end = std::ranges::upper_bound(places, measured[_firstShown] + room) - places.begin() - 1;
    TextLabel->SetText(Strings::Substring(whole, _firstShown, end - _firstShown));
}

void TextInput::PlaceMarks() {
    if (!_caretMark) _caretMark = AddMark("Caret");
    if (!_compositionMark) _compositionMark = AddMark("Composition");

    const List<float> places = TextLabel->MeasureCaretPlaces();
    const auto xOf = [&](int position) { return places[std::clamp(position - _firstShown, 0, places.Count() - 1)]; };
    const float start = xOf(_caret);
    const float end = xOf(_caret + _composition.Length());
    const float height = TextLabel->GetFontSize() * Internal::Typesetter::LineHeight;
    const float bottom = TextLabel->GetTransform()->GetRect().Center().y - height / 2;
    Place(_caretMark, {end - MarkThickness / 2, bottom, MarkThickness, height});
    Place(_compositionMark, {start, bottom, end - start, MarkThickness});

    _caretMark->SetEnabled(std::fmod(Time::GetNow(Clock::Real) - _blinkStart, BlinkSeconds) < BlinkSeconds / 2);
    _compositionMark->SetEnabled(!_composition.IsEmpty());
}

// A child of the label, so that the label's coordinates place it; touches go through it to the
// input.
Ref<Image> TextInput::AddMark(const String& name) const {
    const Ref<Image> mark = GameObject::Create(name, TextLabel->GetGameObject())->AddComponent<Image>();
    mark->Solid = true;
    mark->TakesTouches = false;
    mark->SetColor(TextLabel->GetColor());
    return mark;
}
