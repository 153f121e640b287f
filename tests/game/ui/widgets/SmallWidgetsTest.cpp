/*
 * Checks the small shared widgets one at a time: labels for counts and prices, the help button,
 * and images that find their own sprites. Each test builds its widgets from a short template text,
 * drives them by direct calls or messages, and reads back the text, colour, sprite or visibility.
 * Where a click leads to messages, frames are stepped before the log is read.
 */
#include "engine/ui/Button.h"
#include "game/content/ResourceLoad.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/ui/widgets/CostLabels.h"
#include "game/ui/widgets/ExplanationButtons.h"
#include "game/ui/widgets/SelfLoadingImages.h"
#include "tests/game/ui/widgets/Widgets.h"
#include "tests/support/LogWatch.h"

using enum MessageID;

TEST(CostLabels, ACountTellsByItsColourWhetherItWillDo) {
    const auto count = MakeWidget<UIMaterialString>(R"({ "look": "MaterialCount", "color": "#0000FF" })");
    const auto label = count->GetComponent<Label>();
    label->SetAlpha(0); // the first writing comes during a fade-in
    // The three expected colours are opaque although the label starts at alpha 0, so a write has
    // to end with full alpha as well as with the right colour.
    const Color own = {0, 0, 1, 1}, red = {1, 0, 0, 1}, grey = {0.2745f, 0.2745f, 0.2745f, 1};
    // The cases share one widget, so their order counts: "free" has no amount to judge and keeps
    // the red of the price before it. Set takes the need first and shows what is held first, so 5
    // and 3 give "3/5". The flag of SetCount decides which end is grey: 3/3 when true, 0/3 when
    // false.
    const std::tuple<std::function<void()>, const char*, Color> cases[] = {
        {[&] { count->Set(5, 3); }, "3/5", red},
        {[&] { count->Set(5, 5); }, "5/5", own},
        {[&] { count->SetCost(1200, 1199); }, "1,200", red},
        {[&] { count->SetText("free"); }, "free", red},
        {[&] { count->SetCost(1200, 1200); }, "1,200", own},
        {[&] { count->Set(0); }, "0", red},
        {[&] { count->Set(1); }, "1", own},
        {[&] { count->SetCount(3, 3, true); }, "3/3", grey},
        {[&] { count->SetCount(3, 0, true); }, "0/3", own},
        {[&] { count->SetCount(3, 0, false); }, "0/3", grey},
        {[&] { count->SetCount(3, 3, false); }, "3/3", own},
    };
    for (const auto& [write, text, color] : cases) {
        write();
        EXPECT_EQ(label->GetText(), text);
        EXPECT_EQ(label->GetColor(), color) << text;
    }
    // Here the component stands without a look. Nothing is compared; the call only has to return.
    MakeWidget<UIMaterialString>(R"({ "UIMaterialString": {} })")->Set(5, 3);
}

TEST(CostLabels, TheMarkSwitchesItsButton) {
    // The mark sits below the button, and ".." names its parent as the button to switch.
    const auto mark = MakeWidget<UIMaterialImage>(
        R"({ "look": "Button", "+Mark": { "look": "MaterialMark", "UIMaterialImage": { "TargetButton": ".." } } })");
    // 99 is one short and 100 is just enough, so the pair pins the limit: an exact amount counts
    // as sufficient.
    for (const int held : {99, 100}) {
        mark->Set(100, held);
        EXPECT_EQ(mark->TargetButton->IsUsable(), held == 100);
        EXPECT_EQ(mark->GetComponent<Image>()->Sprite, mark->Sprites[held == 100 ? 0 : 1]);
    }
}

TEST(CostLabels, AnEventChangesEveryPriceButNone) {
    const auto cost = MakeWidget<UICommonEnterCost>(R"({ "look": "EnterCost" })");
    cost->SetCost(1000, 5, true);
    EXPECT_EQ(cost->DefaultCost->GetText() + ">" + cost->EventCost->GetText(), "1000>5");
    EXPECT_EQ(cost->DefaultCost->GetColor(), cost->EventColor);
    EXPECT_TRUE(IsShown(cost->CostEvnet));
    // Either condition alone ends the event look: a price of 0 with the flag on, or a price of 10
    // with it off. The widget has just shown an event, so its colour and mark have to be taken
    // back.
    for (const auto& [price, isEvent] : {std::pair(0, true), {10, false}}) {
        cost->SetCost(price, 5, isEvent);
        EXPECT_EQ(cost->DefaultCost->GetColor(), Color::White);
        EXPECT_FALSE(IsShown(cost->CostEvnet));
    }
}

TEST(HelpButton, OpensThePageThatWasNamedLast) {
    const auto button = MakeWidget<UICommonHelpButton>(R"({ "look": "HelpButton", "page": 2 })");
    const BusLog bus;
    // The template says page 2. The message names 19 afterwards, and the click has to use that.
    Send(Call_Help_Index_Change, 19);
    button->OnClick();
    StepFrames();
    EXPECT_EQ(bus.Last(Call_Corvane_Event), Any("open_assist"));
    EXPECT_EQ(bus.Last(Call_UI_Push_Popup), Any("UIHelp"));
    // The page travels wrapped: this delivery carries the id and data of a second message, meant
    // for the popup once it has been pushed.
    const auto page = bus.Last(Call_UI_MessageAfterPush).As<Msg_DeliveryData>();
    EXPECT_EQ(page->SendMessageID, Event_Help_Tab_Change);
    EXPECT_EQ(page->SendMessageData, Any(19));
}

TEST(HelpButton, TakesNoPageFromATabOfAnotherWindow) {
    constexpr auto window = R"({ "UIWindowBase": {}, "+Help": { "look": "HelpButton", "page": 2 } })";
    const auto below = MakeWidget<UICommonHelpButton>(window);
    const auto above = MakeWidget<UICommonHelpButton>(window);
    // Sent from a widget of the upper window, the message must change the button there and leave
    // the other at the 2 of its template.
    above->SendMessageImmediate(Call_Help_Index_Change, 14);
    EXPECT_EQ(std::pair(below->HelpIndex, above->HelpIndex), std::pair(2, 14));
}

TEST(SelfLoadingImages, GetTheirPicturesOrHide) {
    AllowMissingContent();
    const Ref<GameObject> root = Instantiate(TemplateFrom(R"({
        "+Named": { "look": "NamedIcon", "icon": "icon_gold" },
        "+Given": { "look": "NamedIcon", "icon": "icon_gold", "sprite": "UI/Plate" },
        "+Late": { "look": "NamedIcon", "icon": "icon_missing" },
        "+Gold": { "look": "ContentIcon", "id": 2 },
        "+Empty": { "look": "Picture", "UIAssetBundleImage": { "BackgroundName": "sky" } },
        "+Filled": { "look": "Plate", "UIAssetBundleImage": { "BackgroundName": "sky" } },
        "+Story": { "look": "Plate", "UIAssetBundleStoryImage": {} },
    })"));
    const auto spriteOf = [&](const char* name) { return root->FindChild(name)->GetComponent<Image>()->Sprite; };
    const Ref<Sprite> gold = ResourceLoad::GetIcon("icon_gold");
    // Without a real sprite here, the comparisons below could pass with null on both sides.
    ASSERT_TRUE(gold);
    // Empty and Story have switched themselves off. Empty and Filled name the same background and
    // differ only in their look, so it is the plate that keeps Filled in view.
    EXPECT_EQ(ShownChildren(root), "Named Given Late Gold Filled");
    EXPECT_EQ(spriteOf("Named"), gold);
    EXPECT_EQ(spriteOf("Gold"), gold);
    EXPECT_EQ(spriteOf("Given"), spriteOf("Filled"));

    StepFrames();
    // A new name alone is not expected to change the picture; the icon is looked up again when its
    // object is switched back on.
    root->FindChild("Late")->GetComponent<UIResourceIcon>()->IconName = "icon_gold";
    root->SetActive(false);
    root->SetActive(true);
    EXPECT_EQ(spriteOf("Late"), gold);
}
