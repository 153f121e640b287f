#include "tests/support/Screens.h"

#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"

Ref<GameObject> ShowTemplate(const String& path) {
    const Template original = Template::Load(path);
    if (!original) throw ArgumentError("there is no template " + path);

    const Ref<GameObject> canvas = GameObject::Create("Canvas");
    canvas->AddComponent<Canvas>();
    const Ref<GameObject> copy = Instantiate(original, canvas);
    StepFrames();
    return copy;
}
