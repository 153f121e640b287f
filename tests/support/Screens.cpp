#include "tests/support/Screens.h"

#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RichLabel.h"

Ref<GameObject> ShowTemplate(const String& path) {
    const Template original = Template::Load(path);
    if (!original) throw ArgumentError("there is no template " + path);

    const Ref<GameObject> canvas = GameObject::Create("Canvas");
    canvas->AddComponent<Canvas>();
    const Ref<GameObject> copy = Instantiate(original, canvas);
    StepFrames();
    return copy;
}

void ExpectTextsFit() {
    for (const Ref<RichLabel>& label : Scenes::FindComponents<RichLabel>())
        EXPECT_FALSE(label->IsCut()) << label->GetGameObject()->GetPath() << " cuts \"" << label->GetText() << '"';
}
