#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/files/Resources.h"
#include "tests/support/Screens.h"

TEST(DemoContent, EveryTemplateOpensOnItsOwn) {
    const List<String> paths = Resources::FindAll("", {".template.json"});
    ASSERT_FALSE(paths.IsEmpty());
    for (const String& path : paths) {
        SCOPED_TRACE(path);
        ShowTemplate(path);
        StepFrames(2);
        Engine::Shutdown();
    }
}
