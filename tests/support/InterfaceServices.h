#pragma once

#include "engine/scene/Template.h"
#include "tests/support/Templates.h"

/// Those of the first scene that screens lean on: input lock, dialogs, back key, curtains, and the wait for the server.
inline Ref<GameObject> CreateInterfaceServices() {
    return Instantiate(TemplateFrom(R"({
        "name": "Services",
        "+MessageController": { "MessageController": {} },
        "+InputEventController": { "InputEventController": {} },
        "+BackKeyController": { "BackKeyController": {} },
        "+PopupController": { "look": "PopupCanvas" },
        "+UIGlobalCanvas": { "look": "GlobalCanvas" },
        "+UISceneChangeAction": { "look": "SceneCurtainCanvas" },
        "+UINetLodingController": { "look": "NetLoadingCanvas" },
    })"));
}
