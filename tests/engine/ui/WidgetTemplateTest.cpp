#include <gmock/gmock.h>

#include "tests/engine/ui/Widgets.h"
#include "tests/engine/ui/fixtures/OptionSheet.h"
#include "tests/support/Frames.h"
#include "tests/support/Taps.h"
#include "tests/support/Templates.h"

TEST(WidgetTemplate, SetsUpControlsAndBindsTheirEventsToTheScreen) {
    const Template source = TemplateFrom(R"({
        "OptionSheet": {}, "size": [300, 200], "ScrollView": {}, "Mask": {},
        "+Content": {
            "anchor": "fill-top", "SizeFitter": { "FitsHeight": true },
            "VerticalLayout": { "ChildWidth": "Fill", "Padding": 10, "Spacing": 10 },
            "+Mute": { "height": 50, "Graphic": {}, "Toggle": { "Changed": "OnMute", "On": true }, "+Mark": {} },
            "+Volume": { "height": 50, "Graphic": {}, "Slider": { "Changed": "OnVolume", "Value": 1 }, "+Handle": {} },
            "+Language": {
                "height": 50, "Graphic": {}, "+Caption": { "Label": {} },
                "Dropdown": { "Options": ["Korean", "English"], "Index": 1, "Changed": "OnLanguage" },
            },
            "+Banner": { "height": 50, "Graphic": {}, "PointerEvents": { "DragEnded": "OnSwipe" } },
            "+Reset": { "height": 50, "Graphic": {}, "Button": { "Clicked": "OnClickReset" } },
        },
    })");
    const auto sheet = Instantiate<OptionSheet>(source, AddCanvas());
    StepFrames();
    EXPECT_TRUE(GameObject::Find("Mark"));

    for (const char* name : {"Mute", "Volume", "Language", "Option_0"}) Tap(name);
    Drag("Language", {0, 110});
    Drag("Banner", {-40, 0});
    Tap("Reset");
    EXPECT_THAT(sheet->Calls, testing::ElementsAre("Mute false", "Volume 0.5", "Language 0", "Swipe -40", "Reset"));
}
