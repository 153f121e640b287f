#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/files/Resources.h"
#include "engine/scene/Template.h"
#include "tests/support/Frames.h"

TEST(DemoContent, EveryTemplateOpensOnItsOwn) {
    const List<String> paths = Resources::FindAll("", {".template.json"});
    for (const String& path : paths) {
        SCOPED_TRACE(path);
        EXPECT_TRUE(Instantiate(Template::Load(path)));
        StepFrames(3);
        Engine::Shutdown();
    }
}
