/*
 * Puts a sample window, a popup and several dialogs on a stage in three languages, takes a picture
 * of each state and checks that the texts found there fit the height of their boxes. The language
 * is the test parameter, and the fixture switches to it before it makes the window. Each test then
 * opens something and calls Take, which waits, takes the picture and measures the labels. Nothing
 * removes the window, so it is still there when the popup and the dialogs are pictured.
 */
#include <gmock/gmock.h>

#include "engine/draw/Display.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/net/packets/AccountPackets.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/lists/UIListVertical.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Templates.h"

// The shared looks and dialogs, in pictures named "gallery-...": one look at them tells whether they are right.

namespace {

// Three columns split the width at 0.33 and 0.67. The gauges cover the full, the middle, the
// nearly empty and the unset case, and the typed text and the first dropdown option mix Latin,
// Chinese and Korean, so each picture shows all three scripts whatever its language is. The top
// margin of 68 on the rows leaves room for the tabs, which are 56 high. Parsing accepts the
// trailing commas.
constexpr auto Window = R"({
    "look": "Window", "title": "ui_information",
    "/WindowHeader": {
        "+Symbols": {
            "look": "Across", "anchor": "right", "margin": 24, "size": [700, 64], "gather": [1, 0.5], "spacing": 8,
            "+Plus": { "look": "IconButton", "icon": "UI/Symbols#Plus" },
            "+Minus": { "look": "IconButton", "icon": "UI/Symbols#Minus" },
            "+Next": { "look": "IconButton", "icon": "UI/Symbols#Next" },
            "+Help": { "look": "IconButton", "icon": "UI/Symbols#Help" },
            "+Lock": { "look": "IconButton", "icon": "UI/Symbols#Lock" },
            "+Gear": { "look": "IconButton", "icon": "UI/Symbols#Gear" },
            "+Menu": { "look": "IconButton", "icon": "UI/Symbols#Menu", "+Badge": { "look": "Badge" } },
        },
    },
    "+Type": {
        "look": ["Panel", "Down"], "anchor": [0, 0, 0.33, 1], "gather": 0.5,
        "+Title": { "look": "Title", "key": "ui_information", "size": [330, 48] },
        "+Divider": { "look": "Divider", "width": 320 },
        "+Heading": { "look": "Heading", "key": "ui_connecting", "size": [330, 36] },
        "+Text": { "look": "Text", "key": "ui_popup_lackpdia_buy", "size": [330, 64] },
        "+Small": { "look": "SmallText", "key": "ui_preparing_service", "size": [330, 28] },
        "+Numbers": { "look": "Well", "size": [320, 56], "+Number": { "look": "Number", "text": "1,234,567" } },
        "+Grades": {
            "look": "Grid", "size": [330, 62], "cell": 60, "spacing": 6, "gather": 0.5,
            "+G1": { "look": "GradeFrame" }, "+G2": { "look": "GradeFrame", "color": "Grade2" },
            "+G3": { "look": "GradeFrame", "color": "Grade3" }, "+G4": { "look": "GradeFrame", "color": "Grade4" },
            "+G5": { "look": "GradeFrame", "color": "Grade5", "+Star": { "look": "Icon", "sprite": "UI/Symbols#Star" } },
        },
        "+Full": { "look": "Gauge", "value": 1, "color": "Leaf" },
        "+Some": { "look": "Gauge", "value": 0.6 },
        "+Little": { "look": "Gauge", "value": 0.02, "color": "Ember" },
        "+None": { "look": "Gauge" },
    },
    "+Controls": {
        "look": "Down", "anchor": [0.33, 0, 0.67, 1], "gather": 0.5, "spacing": 14,
        "+First": { "look": "Button", "key": "ui_ok" },
        "+Second": { "look": "SecondButton", "key": "ui_cancel" },
        "+Small": {
            "look": "Across", "size": [360, 52],
            "+Quiet": { "look": "QuietButton", "key": "ui_back" },
            "+Grey": { "look": "Button", "key": "ui_ok", "size": [160, 52], "Button": { "Interactable": false } },
        },
        "+Toggles": {
            "look": "Across", "size": [360, 48],
            "+On": { "look": "Toggle", "key": "ui_information", "width": 170, "on": true },
            "+Off": { "look": "Toggle", "key": "ui_back", "width": 170 },
        },
        "+Slider": { "look": "Slider", "value": 0.4, "width": 360 },
        "+Empty": { "look": "Input", "key": "ui_connecting" },
        "+Typed": { "look": "Input", "TextInput": { "Text": "Rowan 灯笼 등불" } },
        "+Dropdown": { "look": "Dropdown", "options": ["Level 等级 레벨", "Grade"], "width": 360 },
    },
    "+Tabs": {
        "look": "Across", "anchor": "top-right", "size": [400, 56], "spacing": 10,
        "+Chosen": { "look": "Tab", "key": "ui_information", "on": true },
        "+Other": { "look": "Tab", "key": "ui_back", "+Badge": { "look": "Badge" } },
    },
    "+Rows": {
        "look": "Well", "anchor": [0.67, 0, 1, 1], "margin": [0, 68, 0, 0],
        "+List": {
            "look": "SlotList", "anchor": "fill", "margin": 10,
            "UIListVertical": { "SlotObject": {
                "look": "Row", "width": 366, "UIListItemBase": {},
                "+Name": { "look": "Text", "key": "ui_connecting", "anchor": "fill", "margin": [18, 0, 110, 0], "align": "Left" },
                "+Tag": { "look": "Tag", "key": "ui_ok", "anchor": "right", "margin": 14 },
            } },
        },
    },
})";

// "+Card1..5" makes five cards from one entry. The list fills the popup except for 84 at the
// bottom, which keeps the cards clear of the confirm button anchored there.
constexpr auto Popup = R"({
    "look": "Popup", "title": "ui_information",
    "+Cards": {
        "look": "List", "anchor": "fill", "margin": [0, 0, 0, 84],
        "+Card1..5": { "look": "Card", "height": 88, "+Text": { "look": "Text", "key": "ui_popup_lackpdia_buy", "anchor": "fill" } },
    },
    "+Confirm": { "look": "Button", "key": "ui_ok", "anchor": "bottom" },
})";

class Gallery : public testing::TestWithParam<TextManager::Language> {
protected:
    // The members are built before this body runs, so the stage already exists here. The language
    // has to change ahead of Instantiate, since the template names its texts by key and they are
    // to appear in the language under test.
    Gallery() {
        TextManager::ChangeLanguage(GetParam(), false);
        window = Instantiate(TemplateFrom(Window), stage.scene);
        // Gives the list 30 entries to make rows for. The 183 is half of the row width of 366 in
        // the template, so the two numbers have to change together.
        window->GetComponentInChildren<UIListVertical>()->Refill({{183, -31}, {0, 70}}, List<int>::Filled(30));
    }

    // Called once per state of the screen. The language is part of the picture's name, as in
    // "gallery-window-CN", so the runs do not overwrite each other's pictures.
    void Take(const std::string& name) {
        // Gives whatever was just opened time to finish moving, so that the picture and the
        // measurements are of a settled screen.
        StepSeconds(0.6f);
        TakePicture(fmt::format("gallery-{}-{}", name, EnumName(GetParam())));
        for (const Ref<Label>& label : Scenes::FindComponents<Label>()) {
            const Vector2 room = label->GetTransform()->GetSize();
            // A label without height has no box to compare with, and its text would fail the check
            // below whatever its length.
            if (room.y == 0) continue;
            // The text is measured wrapped to the label's own width. One unit is allowed for
            // rounding: a box 28 high passes with a measured 29 and fails with 30. EXPECT rather
            // than ASSERT lets one run report all labels that are too tall.
            EXPECT_LE(label->MeasureHeight(room.x), room.y + 1) << label->ToString() << " has to shrink";
        }
    }

    ScreenStage stage;
    Ref<GameObject> window;
};

} // namespace

TEST_P(Gallery, TheTextsFitTheLooks) {
    Take("window");
    const Ref<GameObject> popup = Instantiate(TemplateFrom(Popup), stage.scene);
    ShowToast(TextManager::GetText("ui_preparing_service"));
    // The test sends no answer to this request, so the second picture is taken with the popup, the
    // toast and the request all started.
    Send(MessageID::Request_Net_Packet, New<Network::Packet_UserLogout>());
    Take("popup");
}

TEST_P(Gallery, TheTextsFitTheDialogs) {
    // A wider screen, 13 to 6, for the dialogs. The fixture's window was made before this, so it
    // has to follow the change of size as well.
    Display::SetNativeSize(1560, 720);
    // One message serves all three dialogs, so it carries the 120 even for those that have no use
    // for it.
    const auto request = New<Msg_Popup>();
    request->Title = TextManager::GetText("ui_information");
    request->Text = TextManager::GetText("ui_popup_lackpdia_buy");
    request->Value1 = 120;
    // Comes ahead of the loop because the error is raised while dialogs are being shown.
    ExpectError("PopupError");
    const std::pair<MessageID, const char*> dialogs[] = {{MessageID::Call_Popup_ShowDialog_OK, "notice"},
                                                         {MessageID::Call_Popup_ShowDialog_Error, "error"},
                                                         {MessageID::Call_Popup_ShowDialog_Unlock, "price"}};
    for (const auto& [msgID, name] : dialogs) {
        Send(msgID, request);
        Take(name);
        // Without this the next picture would show the previous dialog as well.
        Send(MessageID::Call_Popup_HideAllPopup);
    }
    Send(MessageID::Call_PopupDialog_Exit);
    Take("question");
}

// The last argument names the runs, as in "Languages/Gallery.TheTextsFitTheLooks/KO"; without it
// they would be numbered. GoogleTest requires these names to be unique and made of letters, digits
// and underscores, so a language added here needs an enumerator name like that.
INSTANTIATE_TEST_SUITE_P(Languages, Gallery,
                         testing::Values(TextManager::Language::CN, TextManager::Language::EN,
                                         TextManager::Language::KO),
                         [](const auto& info) { return EnumName(info.param).Str(); });
