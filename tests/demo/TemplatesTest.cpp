#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/files/Resources.h"
#include "game/core/bus/MessageManager.h"
#include "tests/support/Screens.h"
#include "tests/support/Session.h"

TEST(DemoContent, EveryTemplateOpensOnItsOwnForTheDemoPlayer) {
    const List<String> paths = Resources::FindAll("", {".template.json"});
    ASSERT_FALSE(paths.IsEmpty());
    for (const String& path : paths) {
        SCOPED_TRACE(path);
        LogInOffline();
        ShowTemplate(path);
        MessageManager::SendMessageImmediate(MessageID::Call_Info_UserData);
        StepFrames(2);
        Engine::Shutdown();
    }
}
