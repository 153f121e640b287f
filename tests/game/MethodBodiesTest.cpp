#include <gmock/gmock.h>

#include "engine/types/Members.h"
#include "engine/types/Types.h"

// The linker finds neither fault, since the game's methods are weak symbols.

TEST(MethodBodies, NoneIsMissing) {
    for (const TypeInfo* type : Types::GetAll())
        for (const MethodInfo& method : type->GetDeclaredMethods())
            EXPECT_TRUE(method.HasBody() || method.IsVirtual()) << method.ToString() << " is only declared";
}

TEST(MethodBodies, NoneStandsTwice) {
    // A body from a header has a section of its own, by which the linker knows its copies.
    const auto command = R"(xargs -a ")" BUILD_FOLDER R"(/game-objects.txt" -d '\n' nm --format=sysv --defined-only |
        awk -F '|' '$3 ~ /W/ && $7 == ".text" && ++seen[$1] == 2 { print $1; twice = 1 } END { exit twice || !NR }')";
    EXPECT_EQ(std::system(command), 0) << "the methods above have two bodies";
}
