/*
 * Follows text from posted keys, text events and compositions into a focused input, its label and
 * its handlers. Confirmed text and a composition in progress are kept apart: the label shows both,
 * GetText only the first. The journal records where edits begin and end, which must come in pairs
 * however the focus is lost. The device is given a text entry area during an edit, and the area's
 * absence for a frame parts one text from the next.
 */
#include "engine/ui/TextInput.h"

#include <gmock/gmock.h>

#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Pictures.h"
#include "tests/support/Probe.h"
#include "tests/support/Taps.h"

using Kind = InputEvent::Kind;

namespace {

constexpr Vector2 ScreenMiddle = {640, 360};

/// An input in the middle of the screen with room for five ideographs, and a button below it.
class Typing : public testing::Test {
protected:
    Typing() {
        canvas->AddComponent<Canvas>();
        input = AddInput("Name", 0);
        AddArea("Send", -100)->AddComponent<Button>()->Clicked.Add(nullptr, [this] {
            Probe::Note("sent:" + input->GetText().Str());
        });
    }

    Ref<GameObject> AddArea(const String& name, float y) {
        const auto object = GameObject::Create(name, canvas);
        object->AddComponent<Graphic>();
        object->GetTransform()->SetSize({130, 40});
        object->GetTransform()->SetAnchoredPosition({0, y});
        return object;
    }

    Ref<TextInput> AddInput(const String& name, float y) {
        const auto object = AddArea(name, y);
        const auto added = object->AddComponent<TextInput>();
        // Both labels fill the area from its left edge, so the boundary after n ideographs lies at
        // -65 + 24 * n from the middle.
        for (Ref<Label>* label : {&added->Placeholder, &added->TextLabel}) {
            *label = GameObject::Create("Label", object)->AddComponent<Label>();
            (*label)->GetTransform()->Stretch();
            (*label)->SetAlignment(TextAlignment::Left);
        }
        added->EditBegan.Add(nullptr, [name] { Probe::Note(fmt::format("{}.began", name)); });
        added->EditEnded.Add(nullptr, [name](const String& text, bool byEnter) {
            Probe::Note(fmt::format("{}.{}:{}", name, byEnter ? "entered" : "left", text));
        });
        return added;
    }

    static void Compose(const String& text) {
        Input::Post({.kind = Kind::Composition, .text = text});
        StepFrames();
    }

    static void PressKeys(std::initializer_list<KeyCode> keys) {
        for (const KeyCode key : keys) PressKey(key);
    }

    Ref<GameObject> canvas = GameObject::Create("Canvas");
    Ref<TextInput> input;
};

} // namespace

TEST_F(Typing, GoesToTheInputFromATapUntilEnter) {
    input->Changed.Add(nullptr, [](const String& text) { Probe::Note(text); });
    TypeText("lost");
    Tap("Name");
    EXPECT_EQ(Input::GetTextEntryArea(), (Rect{575, 340, 130, 40}));
    TypeText("a");
    EXPECT_FALSE(input->Placeholder->IsEnabled());
    PressKeys({KeyCode::Backspace, KeyCode::Backspace});
    EXPECT_TRUE(input->Placeholder->IsEnabled());
    TypeText("<b>");
    PressKey(KeyCode::Return);
    TypeText("lost");
    input->SetText(nullptr);

    // An empty text is noted as an empty word, hence the double space after a and the space at the
    // end. The second Backspace finds nothing to delete and notes nothing.
    EXPECT_EQ(Probe::TakeJournal(), "Name.began a  <b> Name.entered:<b> ");
    EXPECT_FALSE(input->HasFocus() || Input::GetTextEntryArea());
}

TEST_F(Typing, KeysAndTapsMoveByWholeCharacters) {
    input->SetText("𠮷一𠮷二");
    input->BeginEdit();
    // Right does nothing at the end, Left and Backspace remove the second 𠮷, and after Home one
    // Right stands behind the first. That character takes several code units, so moving by units
    // would split it.
    PressKeys({KeyCode::Right, KeyCode::Left, KeyCode::Backspace, KeyCode::Home, KeyCode::Left, KeyCode::Right});
    TypeText("三");
    EXPECT_EQ(input->GetText(), "𠮷三一二");

    // 20 is nearer to the boundary at 24 than to the one at 0, so the caret lands behind the first
    // character.
    TapAt(ScreenMiddle + Vector2{-65 + 20, 0});
    PressKeys({KeyCode::Delete, KeyCode::End, KeyCode::Delete});
    TypeText("!");
    EXPECT_EQ(input->GetText(), "𠮷一二!");
}

TEST_F(Typing, WhatIsTypedPastedOrSetStaysOneLineWithinTheLimit) {
    input->Limit = 6;
    // The emoji counts as more than one towards the limit and is dropped whole, not cut in half.
    input->SetText("12345😀");
    EXPECT_EQ(input->GetText(), "12345");

    input->SetText("[]");
    input->BeginEdit();
    PressKeys({KeyCode::Left, KeyCode::V});
    Device::SetClipboard("a\r\nbcdef");
    Input::Post({.kind = Kind::KeyDown, .key = KeyCode::LeftControl});
    // The brackets leave room for 4: the line break becomes one space, so "a bc" goes in and x no
    // longer fits.
    PressKey(KeyCode::V);
    TypeText("x");
    EXPECT_EQ(input->GetText(), "[a bc]");
}

TEST_F(Typing, ACompositionShowsButCountsOnlyOnceItIsConfirmedOrLeft) {
    Tap("Name");
    Compose("요");
    Compose("용");
    // Return belongs to the composition here and does not end the edit.
    PressKey(KeyCode::Return);
    EXPECT_EQ(input->TextLabel->GetText(), "용");
    EXPECT_EQ(input->GetText(), "");

    TypeText("용");
    Compose("사");
    // Leaving confirms 사 before the button is clicked, so the handler reads the whole text.
    Tap("Send");
    EXPECT_EQ(Probe::TakeJournal(), "Name.began Name.left:용사 sent:용사");
}

TEST_F(Typing, ATapMovesTheCaretOutOfAComposition) {
    input->BeginEdit();
    Compose("가나");
    // The composition becomes text where it stands and the caret goes behind 가. One single frame
    // follows, as the missing entry area can be seen only then.
    PostTap(ScreenMiddle + Vector2{-65 + 20, 0});
    StepFrames();
    EXPECT_FALSE(Input::GetTextEntryArea());
    TypeText("다");
    EXPECT_EQ(input->GetText(), "가다나");
}

TEST_F(Typing, AKeyThatEndsACompositionActsBehindTheConfirmedText) {
    input->BeginEdit();
    Compose("가");
    Input::Post({.kind = Kind::KeyDown, .key = KeyCode::Space});
    // The space arrives before the text that it confirmed and still has to end up behind it.
    for (const char* text : {" ", "가"}) Input::Post({.kind = Kind::Text, .text = text});
    Compose("나");
    EXPECT_EQ(input->TextLabel->GetText(), "가 나");

    // Return likewise waits for the confirmed 나 that follows it.
    Input::Post({.kind = Kind::KeyDown, .key = KeyCode::Return});
    TypeText("나");
    EXPECT_EQ(Probe::TakeJournal(), "Name.began Name.entered:가 나");
}

TEST_F(Typing, TheDeviceLearnsWhereOneTextEndsAndTheNextBegins) {
    const auto other = AddInput("Other", 100);
    input->BeginEdit();
    PostTap(MiddleOf("Other"));
    StepFrames();
    EXPECT_TRUE(other->HasFocus() && !Input::GetTextEntryArea());
    StepFrames();
    EXPECT_TRUE(Input::GetTextEntryArea());
}

TEST_F(Typing, ALongTextScrollsToKeepTheCaretInSight) {
    Tap("Name");
    TypeText("一二三四五六七八");
    EXPECT_EQ(input->TextLabel->GetText(), "四五六七八");
    EXPECT_NEAR(MiddleOf("Caret").x, ScreenMiddle.x - 65 + 5 * 24, 1);
    const Rect ink = TakePicture("Typing.Scrolled").BoundsOf(IsColor(Color::White));
    EXPECT_EQ(ink.Max().x, -65 + 5 * 24 + 1);

    // The caret goes from behind 八 to behind 二, so the visible part now starts at 三.
    for (int i = 0; i < 6; ++i) PressKey(KeyCode::Left);
    EXPECT_EQ(input->TextLabel->GetText(), "三四五六七");
    PressKeys({KeyCode::Delete, KeyCode::Delete});
    EXPECT_EQ(input->TextLabel->GetText(), "二五六七八");

    PressKey(KeyCode::Escape);
    EXPECT_EQ(input->TextLabel->GetText(), "一二五六七八");
    // Six characters need 144 of the 130 there are; what sticks out is clipped at the edge.
    EXPECT_LT(TakePicture("Typing.Left").BoundsOf(IsColor(Color::White)).Max().x, 65);
}

TEST_F(Typing, EveryEditEndsOnce) {
    const auto other = AddInput("Other", 100);
    Tap("Name");
    Tap("Name");
    // Gets no frame of its own, so a has to go in before the tap ends the edit.
    Input::Post({.kind = Kind::Text, .text = "a"});
    Tap("Other");
    input->BeginEdit();
    input->Interactable = false;
    Tap("Name");
    other->BeginEdit();
    other->GetGameObject()->Destroy();
    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "Name.began Name.left:a Other.began Other.left: Name.began Name.left:a "
                                    "Other.began Other.left:");
    EXPECT_FALSE(Input::GetTextEntryArea());
}

TEST_F(Typing, StopsWhileTheWidgetsAreSwitchedOff) {
    Tap("Name");
    Pointer::SetEnabled(false);
    TypeText("a");
    PressKey(KeyCode::Return);
    Pointer::SetEnabled(true);
    // The focus has survived the lock, while a and Return are lost, not kept for later.
    TypeText("b");
    EXPECT_EQ(input->GetText(), "b");
}

TEST_F(Typing, HandlersMayRefocusHideOrFail) {
    const auto other = AddInput("Other", 100);
    input->EditEnded.Add(other, [&](const String&, bool) { other->BeginEdit(); });
    other->Changed.Add(other, [&](const String&) {
        other->GetGameObject()->SetActive(false);
        throw Error("refused");
    });
    Tap("Name");
    PressKey(KeyCode::Return);
    EXPECT_TRUE(other->HasFocus());

    ExpectError("refused");
    // Gets no frame of its own: a makes the handler hide Other, which ends the edit, so b no
    // longer finds an input.
    Input::Post({.kind = Kind::Text, .text = "a"});
    TypeText("b");
    EXPECT_EQ(Probe::TakeJournal(), "Name.began Name.entered: Other.began Other.left:a");
}
