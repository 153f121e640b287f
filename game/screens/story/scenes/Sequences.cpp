/*
 * Implements the kinds of step in a scene: tints, fades, moves, shakes, lines, sound, screen
 * covers and delays. Each reads the keys and value of its record, then works on its target or
 * sends audio messages. Tints, fades, moves, shakes and sounds set their end flag during
 * initialization, so later steps run beside their tweens. Lines, covers and delays hold the
 * scenario until they are done. Where a target is needed, Begin must come first, because Gather
 * and the callbacks use the object it stores.
 */
#include "game/screens/story/scenes/Sequences.h"

#include "engine/draw/Display.h"
#include "engine/draw/Sprite.h"
#include "engine/math/Numbers.h"
#include "engine/object/Enum.h"
#include "engine/scene/GameObject.h"
#include "engine/task/Time.h"
#include "engine/text/Strings.h"
#include "engine/ui/Image.h"
#include "engine/ui/RichLabel.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/bus/MessageManager.h"
#include "game/screens/story/StoryManager.h"
#include "game/tables/StoryTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/figures/UICommonMoveImage.h"
#include "game/ui/resolution/UIResolution.h"

using enum MessageID;

namespace {

constexpr float SlowTintSeconds = 2;
constexpr float PictureFadeSeconds = 0.25f;
constexpr float OtherFadeSeconds = 1; // texts, skeletons and music
constexpr float LineEndSeconds = 0.3f;
constexpr float MoveMargin = 1000;

/// A "#" in a picture's key mirrors it.
bool IsMirrored(const String& key) {
    return Strings::Contains(key, "#");
}

String PictureOf(const String& key) {
    return Strings::Replace(key, "#", "");
}

List<Ref<Graphic>> PicturesIn(const Ref<GameObject>& object) {
    const List<Ref<Image>> images = object->GetComponentsInChildren<Image>();
    return {images.begin(), images.end()};
}

List<Ref<Label>> PlainTextsIn(const Ref<GameObject>& object) {
    // A RichLabel is a Label as well and would otherwise be found here, then tinted or typed into
    // like the plain ones.
    return object->GetComponentsInChildren<Label>().FindAll(
        [](const auto& label) { return !label.template As<RichLabel>(); });
}

/// The first so many of the numbers that "#" joins; none if there are fewer, or one cannot be read.
std::optional<std::vector<float>> ReadNumbers(const String& text, int count) {
    // With a count of 3, "0.5#2#-1#9" gives 0.5, 2 and -1, while "0.5#2" gives nothing. A caller
    // gets a full set or none.
    const List<String> parts = Strings::Split(text, "#");
    std::vector<float> numbers;
    for (int index = 0; index < count; ++index) {
        const std::optional<float> number = parts.HasIndex(index) ? Strings::ParseFloat(parts[index]) : std::nullopt;
        if (!number) return std::nullopt;
        numbers.push_back(*number);
    }
    return numbers;
}

Tween FadeTo(const Ref<Graphic>& graphic, float alpha) {
    return Tween::Fade(graphic, alpha, graphic.As<Image>() ? PictureFadeSeconds : OtherFadeSeconds);
}

/// Opaque, but for what is half faded in or out: that comes in from there.
void ShowIn(const Ref<Graphic>& graphic, Color color) {
    // The alpha is read first because setting the colour overwrites it. A graphic at 0.4 takes the
    // new colour, goes back to 0.4 and fades to 1 from there. At 0 or 1 it simply takes the colour
    // as given. Older tweens are stopped so that they don't pull against this one.
    const float alpha = graphic->GetAlpha();
    Tween::StopAllOf(graphic);
    graphic->SetColor(color);
    if (alpha <= 0 || alpha >= 1) return;
    graphic->SetAlpha(alpha);
    FadeTo(graphic, 1);
}

/// Modes go by name alone.
template <class Mode>
std::optional<Mode> ReadMode(const String& name) {
    for (const Mode mode : EnumValues<Mode>())
        if (EnumName(mode) == name) return mode;
    return std::nullopt;
}

} // namespace

// Tinting and fading

List<Ref<Graphic>> Sequence_Picture::Gather() {
    // This does more than collect: depending on the target it also loads the picture, portrait or
    // character that the record names. An empty list means that there is nothing to tint or fade.
    // Tags not listed are expected to hold a character widget.
    switch (GetTargetTag()) {
    case TargetTag::Background:
    case TargetTag::ECG: return GatherBackground();
    case TargetTag::Portrait_Left:
    case TargetTag::Portrait_Right: return GatherPortrait();
    case TargetTag::TextBox: {
        const List<Ref<Graphic>> graphics = PicturesIn(_targetObj);
        for (const Ref<Label>& label : PlainTextsIn(_targetObj)) graphics.Add(label);
        return graphics;
    }
    default: return GatherCharacter();
    }
}

List<Ref<Graphic>> Sequence_Picture::GatherBackground() {
    const Ref<Image> image = _targetObj->GetComponent<Image>();
    // Only a tint step changes the background; a fade works on the picture already there. An empty
    // key removes the picture and is no failure.
    if (image && GetProductionTag() == ProductionTag::Color) {
        image->Sprite = ResourceLoad::GetStoryBackgroundImage(GetResourceKey());
        if (!image->Sprite && !GetResourceKey().IsEmpty()) Fail("there is no picture " + GetResourceKey());
    }
    // The fit comes after the picture has been set, so that it is made for the new one.
    if (const auto fit = _targetObj->GetComponent<UIResolutionBackground>()) fit->UpdateScale();
    return PicturesIn(_targetObj);
}

List<Ref<Graphic>> Sequence_Picture::GatherPortrait() {
    // With a child, the portrait sits in the child and the target itself is the frame around it.
    const Ref<GameObject> holder = _targetObj->GetChildCount() > 0 ? _targetObj->GetChild(0) : _targetObj;
    const Ref<Image> image = holder->GetComponent<Image>();
    if (!image) return {};

    const String key = GetResourceKey();
    // The loaded sprite is kept if its name contains both key and emotion. "A_smile" stays for key
    // "A" with "smile", but is loaded anew for "sad" or "none".
    const bool stays = image->Sprite && Strings::Contains(image->Sprite->GetName(), key) && EmotionKey() != "none" &&
                       Strings::Contains(image->Sprite->GetName(), EmotionKey());
    if (!stays) {
        // The mirroring of the previous portrait would otherwise carry over to the new one. A "#"
        // in the key mirrors it again below.
        holder->GetTransform()->SetLocalScale({1, 1, 1});
        image->Sprite = ResourceLoad::GetHalfPotraitImage(PictureOf(key), EmotionKey());
    }
    holder->SetName(PictureOf(key));
    if (IsMirrored(key)) holder->GetTransform()->SetLocalScale({-1, 1, 1});
    if (!image->Sprite) holder->SetActive(false);

    const Ref<Image> frame = holder == _targetObj ? nullptr : _targetObj->GetComponent<Image>();
    // The frame fades together with its portrait, but a tint leaves it as it is.
    if (frame && GetProductionTag() == ProductionTag::Fade) return {image, frame};
    return {image};
}

List<Ref<Graphic>> Sequence_Picture::GatherCharacter() {
    const auto widget = _targetObj->GetComponent<UICommonMoveImage>();
    if (!widget) return {};
    // The illustration has to be set before the body is asked for, since the body belongs to it.
    widget->SetIllustration(PictureOf(GetResourceKey()), IsMirrored(GetResourceKey()), EmotionKey());

    const Ref<Graphic> body = widget->GetTargetObject(_face);
    // No body for an empty key is accepted quietly; only a key that was given and found nothing is
    // a failure.
    if (!body) {
        if (!GetResourceKey().IsEmpty()) Fail("there is no picture " + GetResourceKey());
        return {};
    }
    // The emotion is compared after the illustration was set, so one that is already showing is
    // not set twice.
    if (!EmotionKey().IsEmpty() && widget->EmotionKey() != EmotionKey()) widget->SetEmotion(EmotionKey());
    if (!_face) return {body};
    return {body, _face};
}

void Sequence_Color::Seq_Initialize(const Ref<GameObject>& target, bool) {
    // Gather runs even if the production key is unknown, so such a record still changes the
    // picture and only the tint is left out.
    if (Begin(target)) Tint(Gather(), false);
    _isEnd = true;
}

void Sequence_Color::Seq_Skip(const Ref<GameObject>& target) {
    _isEnd = true;
    if (!Begin(target)) return;
    const auto widget = target->GetComponent<UICommonMoveImage>();
    // This must be asked before Gather, which puts the new key into the widget and would make the
    // two always equal.
    const bool enters = widget && widget->ImageKey() != PictureOf(GetResourceKey());
    const List<Ref<Graphic>> graphics = Gather();
    if (enters) { // without the fade that a new character comes with
        Tween::StopAll();
        // Tint keeps each graphic's alpha, so a character caught in its entering fade has to be
        // made opaque first.
        for (const Ref<Graphic>& graphic : graphics) graphic->SetColor(Color::White);
    }
    Tint(graphics, true);
}

void Sequence_Color::Tint(const List<Ref<Graphic>>& graphics, bool atOnce) {
    using enum ColorProduction;
    const std::optional<ColorProduction> mode = ReadMode<ColorProduction>(_dataSeq->ProductionKey);
    if (!mode) return;
    // Half gives 0.5, the two white modes 1 and the others 0. White_Slow therefore runs to {1, 1,
    // 1, 1} in 2 seconds, while Half sets {0.5, 0.5, 0.5} at once and keeps the alpha. A skip
    // treats the slow modes like the immediate ones.
    const float grey = mode == Half ? 0.5f : mode == White || mode == White_Slow ? 1 : 0;
    const bool slowly = !atOnce && (mode == White_Slow || mode == Black_Slow);
    for (const Ref<Graphic>& graphic : graphics) {
        if (slowly) _production = Tween::Tint(graphic, {grey, grey, grey, 1}, SlowTintSeconds);
        else graphic->SetColor({grey, grey, grey, graphic->GetAlpha()});
    }
}

void Sequence_Fade::Seq_Initialize(const Ref<GameObject>& target, bool) {
    Fade(target, false);
}

void Sequence_Fade::Seq_Skip(const Ref<GameObject>& target) {
    Fade(target, true);
}

void Sequence_Fade::Fade(const Ref<GameObject>& target, bool atOnce) {
    using enum FadeProduction;
    _isEnd = true;
    const std::optional<FadeProduction> mode = ReadMode<FadeProduction>(_dataSeq->ProductionKey);
    const bool appears = mode == In || mode == In_Immedi;
    const bool slowly = mode == In || mode == Out;

    // Music has no object on the stage, so it is handled ahead of Begin, which would report the
    // missing target as a failure. In and Out take 1 second, the immediate modes 0.
    if (!target && GetTargetTag() == TargetTag::BGM) {
        const float seconds = slowly ? OtherFadeSeconds : 0;
        if (mode) MessageManager::SendMessage(appears ? Call_Audio_BGMFadeIn : Call_Audio_BGMFadeOut, seconds);
        return;
    }
    if (!Begin(target)) return;
    for (const Ref<Graphic>& graphic : Gather()) {
        // The mode is checked only after Gather has run, so a record without a known mode still
        // brings its picture.
        if (!mode) return;
        if (atOnce || !slowly) {
            // True and false become an alpha of 1 and 0.
            graphic->SetAlpha(appears);
            continue;
        }
        // The quartic eases keep the face behind when it appears and ahead when it vanishes.
        // Halfway through a fade-in its alpha is 0.5 to the fourth power, about 0.06, and halfway
        // through a fade-out it has already dropped to the same value.
        _production = FadeTo(graphic, appears);
        // A face must never be seen without its body.
        if (graphic == _face) _production.WithEase(appears ? Ease::InQuart : Ease::OutQuart);
    }
}

// Moving

void Sequence_Move::Seq_Initialize(const Ref<GameObject>& target, bool) {
    _isEnd = true;
    const auto numbers = ReadNumbers(ValueText(), 3);
    // Begin comes first in the test, so the target is shown even when the numbers cannot be read;
    // then it just does not move.
    if (!Begin(target) || !numbers) return;
    const float seconds = (*numbers)[0], dx = (*numbers)[1], dy = (*numbers)[2];

    const Ref<Transform> transform = target->GetTransform();
    // An earlier move is stopped before the position is reset, since it would go on shifting the
    // object afterwards.
    Tween::StopAllOf(transform);
    const auto widget = target->GetComponent<UICommonMoveImage>();
    if (widget) widget->InitPosition();

    Callback<void()> leave;
    // Only a character widget has something to remove when the move is over; for other objects the
    // callback stays empty.
    if (widget) leave = {widget, &UICommonMoveImage::RemoveTarget};
    // The offset is scaled by the root of the display's size plus the margin. At a width of 1500
    // the root of 2500 is 50, so a dx of -2 passes -100. An axis with 0 gets no tween.
    if (dx != 0) Tween::MoveX(transform, std::sqrt(Display::GetWidth() + MoveMargin) * dx, seconds).OnComplete(leave);
    if (dy != 0) Tween::MoveY(transform, std::sqrt(Display::GetHeight() + MoveMargin) * dy, seconds).OnComplete(leave);
}

void Sequence_Move::Seq_Skip(const Ref<GameObject>& target) {
    Begin(target);
    _isEnd = true;
}

void Sequence_Shake::Seq_Initialize(const Ref<GameObject>& target, bool) {
    _isEnd = true;
    if (!Begin(target)) return;
    // The position is noted before the shake starts, so that Seq_Complete can put the object back
    // exactly there.
    _oriPos = target->GetTransform()->GetPosition();
    // The first two numbers change places in the call: "0.5#20#10" passes 20, then 0.5, then 10.
    if (const auto numbers = ReadNumbers(ValueText(), 3))
        _production =
            Tween::Shake(target->GetTransform(), (*numbers)[1], (*numbers)[0], ToInt((*numbers)[2]), 90, false);
}

void Sequence_Shake::Seq_Complete() {
    _production.Complete();
    // Without a target no position was noted, so there is nothing to restore.
    if (_targetObj) _targetObj->GetTransform()->SetPosition(_oriPos);
}

// Lines

void Sequence_Text::Seq_Initialize(const Ref<GameObject>& target, bool onClient) {
    if (!Begin(target)) return;
    // The editor's own lines are used only outside the client and only if a source for them is
    // set; otherwise the game's script is read.
    _texData = onClient || !EditorLines ? StoryManager::Instance()->GetScriptText(GetScriptKey())
                                        : EditorLines(GetScriptKey());
    // A key without text ends the step without a log entry, and the scenario goes on.
    if (!_texData) {
        _isEnd = true;
        return;
    }
    // The column is read once per line, so a line keeps its language while it is being typed.
    _langIndex = Conversation_Text::CurrentColumn();

    for (const Ref<Graphic>& picture : PicturesIn(target)) ShowIn(picture, Color::White);
    for (const Ref<Label>& label : PlainTextsIn(target)) {
        // The label on the object named "Talker" shows the name at once. Other plain labels are
        // emptied, and the last one found is typed into.
        if (label->GetGameObject()->GetName() == "Talker") {
            ShowTalker(label);
            continue;
        }
        _targetText = label;
        ShowIn(label, GameDefine::Instance()->Talk_Text_Color);
        label->SetText("");
    }
    PlayVoice();
    _isPlay = true;
}

void Sequence_Text::ShowTalker(const Ref<Label>& label) const {
    const String name = _texData->TalkerIn(_langIndex);
    ShowIn(label, GameDefine::Instance()->Talker_Text_Color);
    label->SetText(name);
    // An empty name switches off the plate's image, so that no empty plate is left standing.
    if (const auto plate = label->GetGameObject()->GetParent()->GetComponent<Image>())
        plate->SetEnabled(!name.IsEmpty());
}

String Sequence_Text::VoicedSpeaker() const {
    // A line has a voice only if its record has a value. With several speakers the first one
    // counts: "A,B" gives "A".
    return ValueText().IsEmpty() ? "" : Strings::Split(GetResourceKey(), ",").First();
}

void Sequence_Text::PlayVoice() const {
    const String speaker = VoicedSpeaker();
    if (speaker.IsEmpty()) return;
    const auto row = Table_Manager::Instance()->GetDataList<Table_Story_Voice>().Find(
        [&](const Ref<Table_Story_Voice>& each) { return each->char_name == speaker; });
    // A speaker without a row, or a row without this clip, leaves the line silent.
    const String clip = row ? row->GetText(ValueText()) : "";
    if (!clip.IsEmpty()) MessageManager::SendMessage(Call_Audio_Voice_LastOne, clip);
}

void Sequence_Text::Seq_Update() {
    if (!_isPlay) return;
    _deltaTime += Time::GetDelta(Clock::Game);
    // Showing the same count again also refreshes _isPlay, so an empty line counts as typed after
    // its first update.
    if (_deltaTime < GameDefine::Story_Text_OutSpeed) return ShowCharacters(_curTextIndex);
    // Time beyond the interval is dropped, so at most one character appears per frame. With an
    // interval of 0.05 and frames of 0.04 seconds, one comes every second frame.
    _deltaTime = 0;
    ShowCharacters(_curTextIndex + 1);
}

void Sequence_Text::ShowCharacters(int count) {
    const String line = _texData->TalkIn(_langIndex);
    // The count is capped at the line's length. For 12 characters, 5 shows five and typing goes
    // on, while anything from 12 upwards shows the whole line and ends the typing.
    _curTextIndex = std::min(count, line.Length());
    _outString = Strings::Left(line, _curTextIndex);
    if (_targetText) _targetText->SetText(_outString);
    _isPlay = _curTextIndex < line.Length();
}

void Sequence_Text::Seq_Complete() {
    // The first call fills in the whole line. Only a further call, once typing is over, starts the
    // short wait that ends the step.
    if (_isPlay) return ShowCharacters(std::numeric_limits<int>::max());
    if (!_isInit || _isEnd || _ending.IsPlaying()) return; // a second end would cut off the next line's voice
    // The wait runs on the real clock, unlike the typing, which follows the game clock. The voice
    // is stopped only if this line has one.
    _ending = After(this, LineEndSeconds, Clock::Real, [this] {
        _isEnd = true;
        if (!VoicedSpeaker().IsEmpty()) MessageManager::SendMessage(Call_Audio_Stop_Voice_LastOne);
    });
}

void Sequence_Text::Seq_Skip(const Ref<GameObject>& target) {
    Seq_Initialize(target, false);
    // Called while typing, Seq_Complete only fills in the line and starts no wait, so the end can
    // be set right below.
    if (_isPlay) Seq_Complete();
    _isEnd = true;
}

void Sequence_Text::Seq_Destroy() {
    // The pending end refers to this step and could stop a later line's voice, so it is called off
    // first.
    _ending.Stop();
    Sequence_Base::Seq_Destroy();
}

String Sequence_Text::GetScriptKey() const {
    return _dataSeq->ScriptKey;
}

// Sound

void Sequence_BGM::Seq_Initialize(const Ref<GameObject>& target, bool onClient) {
    // Music needs no target, so the base start is used in place of Begin, which would fail without
    // one.
    Sequence_Base::Seq_Initialize(target, onClient);
    _isEnd = true;
    const std::optional<Audio> music = TryParseEnum<Audio>(GetResourceKey());
    if (!music) return Fail("there is no music " + GetResourceKey());
    // A "#" anywhere in the value asks for a change with a fade; without it the music is just
    // played.
    const bool crossFades = Strings::Contains(ValueText(), "#");
    MessageManager::SendMessage(crossFades ? Call_Audio_BGMFadeChange : Call_Audio_PlayBGM, *music);
}

void Sequence_BGM::Seq_Skip(const Ref<GameObject>& target) {
    // A jump starts the music too, because it goes on sounding after its step is over.
    Seq_Initialize(target, false);
}

void Sequence_SoundEffect::Seq_Initialize(const Ref<GameObject>& target, bool onClient) {
    Sequence_Base::Seq_Initialize(target, onClient);
    _isEnd = true;
    const std::optional<Audio> sound = TryParseEnum<Audio>(GetResourceKey());
    // The key has to name a value of Audio; anything else is logged and plays nothing.
    if (!sound) return Fail("there is no sound " + GetResourceKey());
    MessageManager::SendMessage(Call_Audio_PlayFX, *sound);
}

// Waiting

void Sequence_Screen::FadeCover(const Ref<GameObject>& target, float alpha) {
    if (!Begin(target)) return;
    const Ref<Image> cover = target->GetComponent<Image>();
    if (!cover) return Fail("its object has no picture");
    const auto numbers = ReadNumbers(ValueText(), 2);
    // A value that cannot be read ends the step at once. Otherwise the flag stays false and holds
    // the scenario until the tween is through.
    _isEnd = !numbers;
    if (!numbers) return;

    // The second number picks the cover's colour, black for 0 and white for others. Fading to 1
    // starts at alpha 0, fading to 0 starts at 1, so "1#0" with an alpha of 1 darkens the screen
    // within a second.
    const float grey = ToInt((*numbers)[1]) != 0;
    cover->SetEnabled(true);
    cover->SetColor({grey, grey, grey, 1 - alpha});
    Tween::Fade(cover, alpha, (*numbers)[0]).OnComplete(this, [this, alpha] {
        _isEnd = true;
        // A cover that has become invisible is switched off as well; the next Begin switches it on
        // again.
        if (alpha == 0) _targetObj->SetActive(false);
    });
}

void Sequence_OutScreen::Seq_Initialize(const Ref<GameObject>& target, bool) {
    FadeCover(target, 1);
}

void Sequence_InScreen::Seq_Initialize(const Ref<GameObject>& target, bool) {
    FadeCover(target, 0);
}

void Sequence_InScreen::Seq_Skip(const Ref<GameObject>& target) {
    _isEnd = true;
    // A jump takes the cover away without its fade.
    if (Begin(target)) target->SetActive(false);
}

void Sequence_Delay::Seq_Initialize(const Ref<GameObject>& target, bool onClient) {
    Sequence_Base::Seq_Initialize(target, onClient);
    // The parsed number replaces the text in the record itself, which outlives the step. Steps
    // made from it again after a stop find a float and skip the parsing.
    if (_dataSeq->Value.Is<float>()) return;
    const std::optional<float> seconds = Strings::ParseFloat(ValueText());
    if (!seconds) return Fail("\"" + ValueText() + "\" is no number");
    _dataSeq->Value = *seconds;
}

float Sequence_Delay::Duration() const {
    // A value that could not be parsed is still text and counts as 0 seconds.
    return _dataSeq->Value.As<float>().value_or(0);
}

void Sequence_Delay::Seq_Update() {
    if (!_isEnd) _delayTime += Time::GetDelta(Clock::Game);
}

void Sequence_Delay::Seq_LateUpdate() {
    // The driver calls this right after Seq_Update, so the current frame's time is already
    // included. A delay of 0.5 with frames of 0.2 seconds ends on the third frame, at 0.6, and one
    // of 0 on its first.
    if (_delayTime >= Duration()) _isEnd = true;
}

void Sequence_Delay::Seq_Complete() {
    _isEnd = true;
    // The time is moved to the end too, so that it agrees with the flag.
    _delayTime = Duration();
}
