/*
 * Runs the built scanner, and for some cases the compiler, as child processes on a tiny project in
 * a temporary folder. The fixture copies the engine's sources there, writes one header and keeps
 * what the last command printed. Tests look at the exit status, at those messages and at the
 * generated file. Each test has a fresh folder, but within one test the files stay, which the
 * check for unchanged output needs.
 */
#include <gmock/gmock.h>

#include "engine/files/Resources.h"
#include "tests/support/TempFolder.h"

namespace fs = std::filesystem;
using testing::HasSubstr;

namespace {

/// A project of one header beside our engine.
class OneHeader : public testing::Test {
protected:
    OneHeader() { fs::copy(SOURCE_FOLDER "/engine", root.GetPath() / "engine", fs::copy_options::recursive); }

    bool Scan(std::string_view declarations) {
        root.Write("game/Shop.h", fmt::format("#include \"engine/scene/Component.h\"\n{}\n", declarations));
        return Run("'" BUILD_FOLDER "/scanner' . out game/Shop.h --");
    }

    bool Compile(const fs::path& file) {
        // Only checks the code and writes no object file. Access control is off, so private
        // members may be named too.
        return Run("clang++-19 -std=c++20 -fsyntax-only -fno-access-control -I. " + file.string());
    }

    // Each command overwrites these, so they must be read before the next `Scan` or `Compile`.
    std::string GetMessages() const { return ReadWholeFile(root.GetPath() / "messages"); }

    TempFolder root;
    // Must stay below `root`, since members are initialised in the order of their declaration and
    // this one uses its path.
    const fs::path output = root.GetPath() / "out/game.cpp";

private:
    bool Run(const std::string& command) {
        // The result is true only if both the change of folder and the command succeed. The output
        // goes to "messages" inside the project, as the shell opens that file after `cd`.
        return std::system(fmt::format("cd '{}' && {} >messages 2>&1", root.GetPath().string(), command).c_str()) == 0;
    }
};

class Scanner : public OneHeader {};
class TaskRules : public OneHeader {};

} // namespace

TEST_F(Scanner, RefusesWhatCouldNotBeCalledByNameOrReplaced) {
    const std::pair<const char*, const char*> cases[] = {
        {"const String& GetName();", "GetName: a result is returned by value"},
        {"Shop* GetNext();", "GetNext: a raw pointer"},
        {"void Fill(int* count);", "Fill: a raw pointer"},
        {"void Rename(std::string_view name);", "Rename: std::basic_string_view<char> has no place"},
        {"void Stock(std::span<int> counts);", "Stock: std::span<int"},
        {"void Then(const std::function<void()>& done);", "Then: const std::function<void ()> & has no place"},
        {"Task Open(const String& sign);", "Open: a task takes its arguments by value"},
        {"std::vector<int> prices;", "prices: a public field cannot be"},
        {"List<Span<int>> hours;", "hours: a public field cannot be"},
    };
    std::string members;
    // All members go into one class, each on a line of its own, so a single run has to report
    // every one of them and not stop at the first.
    for (const auto& [member, message] : cases) members += fmt::format("{}\n", member);
    EXPECT_FALSE(Scan("template <class T> struct Span { T from, to; }; class Shop : public Object { public:\n" +
                      members + "};"));

    for (const auto& [member, message] : cases)
        EXPECT_THAT(GetMessages(), HasSubstr(fmt::format("error: Shop::{}", message)));
    EXPECT_THAT(GetMessages(), HasSubstr("game/Shop.h:3:"));
    EXPECT_FALSE(fs::exists(output));
}

TEST_F(Scanner, RefusesTheSameInAClassTemplateThatAClassDerivesFrom) {
    // The raw pointer appears only in the base template, so the scanner has to look into what
    // `Shop` inherits.
    EXPECT_FALSE(Scan("template <class Self> class Single : public Object { public: static Self* Get(); };\n"
                      "class Shop : public Single<Shop> {};"));
    EXPECT_THAT(GetMessages(), HasSubstr("Get: a raw pointer"));
}

TEST_F(Scanner, FailsOnAHeaderThatDoesNotCompile) {
    EXPECT_FALSE(Scan("class Shop : public Object { Unknown field; };"));
    EXPECT_THAT(GetMessages(), HasSubstr("unknown type name 'Unknown'"));
    EXPECT_FALSE(fs::exists(output));
}

TEST_F(Scanner, WritesOnlyWhatHasChanged) {
    ASSERT_TRUE(Scan("struct Shop { int price; };")) << GetMessages();
    // Set back by an hour, so that a rewrite shows even if the clock of the file system is coarse.
    const fs::file_time_type earlier = fs::last_write_time(output) - std::chrono::hours(1);
    fs::last_write_time(output, earlier);

    // A remark changes the header but not what is generated from it, so the file must keep its
    // time. The renamed field below does change the output.
    ASSERT_TRUE(Scan("// A remark.\nstruct Shop { int price; };"));
    EXPECT_EQ(fs::last_write_time(output), earlier);
    ASSERT_TRUE(Scan("struct Shop { int cost; };"));
    EXPECT_NE(fs::last_write_time(output), earlier);
}

TEST_F(Scanner, TakesLongAndWideEnums) {
    std::string members;
    // The names run from Message0 to Message899, and the last value, 899, is 0x383: 3 * 256 + 8 *
    // 16 + 3.
    for (int i = 0; i < 900; ++i) members += fmt::format("Message{},", i);
    // `~0ull` sets all 64 bits, more than a signed 64-bit number can hold as a positive value; the
    // generated code must compile all the same.
    ASSERT_TRUE(Scan("enum class MessageID {" + members + "};\nenum class Mask : uint64_t { All = ~0ull };"))
        << GetMessages();
    EXPECT_THAT(ReadWholeFile(output), HasSubstr(R"({"Message899", int64_t(0x383)})"));
    EXPECT_TRUE(Compile(output)) << GetMessages();
}

TEST_F(TaskRules, NeitherALambdaNorAReferenceCompiles) {
    const std::pair<const char*, const char*> cases[] = {
        {"auto later = []() -> Task { co_return; };", "a lambda's captures would be gone"},
        {"Task Later(int count, const int& other) { co_return; }", "a task takes its arguments by value"},
        {"struct Shop : Object { Task Later(int& count) { co_return; } };", "a task takes its arguments by value"},
    };
    for (const auto& [code, message] : cases) {
        // Each case overwrites the same file. The message is checked as well, because a failure
        // alone could have another cause, such as a missing include.
        EXPECT_FALSE(Compile(root.Write("Task.cpp", fmt::format("#include \"engine/task/Task.h\"\n{}\n", code))));
        EXPECT_THAT(GetMessages(), HasSubstr(message));
    }
}
