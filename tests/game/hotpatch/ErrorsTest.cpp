/*
 * Runs small patches written as instruction text and checks how the interpreter ends them: by a
 * handler, a finally block, an error that climbs through the frames, or a full stack. Run executes
 * one method of a Patch, and OutcomeOf or Trace turns its result or error into text to compare. In
 * that text mi numbers the methods from 0 and pc the instructions of a method from 1, outermost
 * frame first.
 */
#include <thread>

#include "engine/files/Files.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/machine/VirtualMachine.h"
#include "tests/game/hotpatch/Outcome.h"

using namespace Smithy;
using Sutrane::Core::StackOverflow;

namespace {

const std::string Crack = " Ldarg 0; CallExtern Smithy.Forge->Crack();";

/// The journal that a body leaves, in which "Note x" writes x, and its outcome.
std::string Trace(std::string source) {
    // The text put in holds "Note(" but no "Note ", so each turn leaves one match fewer and the
    // loop ends.
    for (size_t at; (at = source.find("Note ")) != source.npos;)
        source.replace(at, 6,
                       fmt::format("Ldarg 0; Ldstr \"{}\"; CallExtern Smithy.Forge->Note(String)", source[at + 5]));
    const Ref<Forge> forge = New<Forge>();
    const std::string outcome = OutcomeOf([&] { return Patch(source).Run("Main", {forge}); });
    return fmt::format("{} {}", fmt::join(forge->journal, ""), outcome.substr(0, outcome.find(':')));
}

} // namespace

TEST(PatchErrors, TheFirstHandlerThatFitsGetsTheError) {
    const std::string handlers =
        "to: Ldnull; Ret 1; wrong: Pop; Ldstr \"wrong\"; Ret 1; right: CallExtern Error->GetMessage(); Ret 1;";
    // A .catch names the start of its range, its end and the handler. A rethrown error carries the
    // place of Rethrow, pc 5, not that of the failed call at pc 2. InvalidProgram and
    // NotImplemented pass even a .catch *, so a patch cannot swallow errors in its own code.
    ExpectOutcomes({
        {"from: Ldc_I4 7;" + Crack + "Pop;" + handlers +
             ".catch InvalidCast from to wrong; .catch Error from to right; .catch * from to wrong",
         "String cracked"},
        {"from: Ldarg 0; Call Inner 1;" + handlers + ".catch * from to right; .method Inner;" + Crack + "Ret 0",
         "String (mi: 1, pc: 2) cracked"},
        {"from: Ldnull; Throw;" + handlers + ".catch System.NullReferenceException from to right",
         "String NullReferenceException*"},
        {"from: Ldarg 0; Throw;" + handlers + ".catch * from to right", "String Forge is no error"},
        {"from: Nop; to:" + Crack + "Ret 0; wrong: Ret 0; .catch * from to wrong",
         "FormatError: (mi: 0, pc: 3) cracked"},
        {"from:" + Crack + handlers + ".catch Gone from to wrong", "FormatError: *cracked"},
        {"from:" + Crack + "to: Ret 0; again: Pop; Rethrow; .catch * from to again",
         "FormatError: (mi: 0, pc: 5) cracked"},
        {"from: Ldc_I4 1; Ldnull; Ceq; Pop;" + handlers + ".catch * from to wrong",
         "InvalidProgram: (mi: 0, pc: 3) Ceq for diff type"},
        {"from: Call Inner 0;" + handlers + ".catch * from to wrong; .method Inner; Nop; Jmp 4; Ret 0",
         "NotImplemented: (mi: 0, pc: 1) (mi: 1, pc: 2) Jmp 4"},
    });
}

TEST(PatchErrors, AnErrorKeepsItsClassAndGainsAPlaceForEachFrame) {
    // Call Inner is the second instruction of method 0 and Throw the third of method 1, hence the
    // two places before "bad".
    Patch patch(R"(
        Nop; Call Inner 0; Ret 0
        .method Inner; Ldstr "bad"; Newobj FormatError(String); Throw
        .method Read; Ldstr "/no/such/file"; CallExtern Files::ReadText(String); Ret 1)");
    EXPECT_EQ(OutcomeOf([&] { return patch.Run(); }), "FormatError: (mi: 0, pc: 2) (mi: 1, pc: 3) bad");
    EXPECT_THAT([&] { patch.Run("Read"); }, testing::ThrowsMessage<FileError>(testing::HasSubstr("/no/such/file")));
}

TEST(PatchErrors, FinallyBlocksRunOnEveryWayOut) {
    // The inner range lies within the outer one. A Leave runs the blocks of the ranges it quits:
    // on the way to "after" that is i, then o; to "within" it is i alone, and o follows at the
    // second Leave.
    const auto nested = [](const std::string& tried, const std::string& innerBlock) {
        return Trace("from: Note t;" + tried + "; inner: Note i;" + innerBlock + R"(; Endfinally 1
            within: Note w; Leave after
            outer: Note o; Endfinally
            after: Note a; Ret 0
            .finally from inner inner; .finally from outer outer)");
    };
    EXPECT_EQ(nested("Leave after", ""), "tioa none");
    EXPECT_EQ(nested("Leave within", ""), "tiwoa none");
    EXPECT_EQ(nested(Crack + "Leave after", ""), "tio FormatError");
    // An error from the inner block takes the place of the Leave under way: o still runs, but
    // "after" is not reached.
    EXPECT_EQ(nested("Leave after", Crack), "tio FormatError");

    EXPECT_EQ(Trace("from:" + Crack + R"(Leave after; last: Note f; Endfinally
        caught: Pop; Note c; after: Ret 0; .finally from last last; .catch FormatError from caught caught)"),
              "fc none");
}

TEST(PatchErrors, AFrameThatNeedsExactlyWhatIsLeftRuns) {
    const auto run = [](int locals) {
        return OutcomeOf([&] {
            return Patch(fmt::format(".method Main locals {} stack 39; Ldarg 0; Ret 1", locals)).Run("Main", {1});
        });
    };
    EXPECT_EQ(run(10200), "Int32 1");
    EXPECT_EQ(run(10201), "StackOverflow: The calls are nested too deeply.");
}

TEST(PatchErrors, EndlessRecursionIsAnErrorOnEveryRoad) {
    const Ref<Forge> forge = New<Forge>();
    // Slotless takes no slots, so counting slots alone would not end it. Temper calls itself
    // through the compiled method, which leads back into the patch.
    Patch patch(R"(
        .method Slotless stack 0; Call Slotless 0; Ret 0
        .method Growing; Ldarg 0; Ldarg 0; Call Growing 1; Ret 0
        .method Building; Newanon Endless; Ret 0; .class Endless Building 0
        .replace Smithy.Forge::Temper(); Ldarg 0; CallExtern Smithy.Forge->Temper(); Ret 0
        .method Sum; Ldarg 0; Brfalse end; Ldarg 0; Dup; Ldc_I4 1; Sub; Call Sum 1; Add; Ret 1; end: Ldc_I4 0; Ret 1)");
    for (const char* method : {"Slotless", "Growing", "Building", "Temper"})
        EXPECT_THROW(patch.Run(method, {forge}), StackOverflow) << method;
    // The sum is 2000 * 2001 / 2; getting it shows that the machine still works after four
    // overflows.
    EXPECT_EQ(patch.Run("Sum", {2000}), Any(2001000));

    // std::thread cannot set a stack size, hence pthreads: the error must come before these 256
    // KiB are used up.
    pthread_attr_t small;
    pthread_attr_init(&small);
    pthread_attr_setstacksize(&small, 256 * 1024);
    pthread_t thread;
    const auto temper = [](void* forge) -> void* {
        EXPECT_THROW(static_cast<Forge*>(forge)->Temper(), StackOverflow);
        return nullptr;
    };
    ASSERT_EQ(pthread_create(&thread, &small, temper, forge.Get()), 0);
    pthread_join(thread, nullptr);
}

TEST(PatchErrors, ALongChainOfObjectsEndsWithoutUsingUpTheStack) {
    Patch patch(R"(
        Ldnull; Stloc last
        more: Ldloc last; Newanon Link; Stloc last; Ldloc n; Ldc_I4 1; Add; Dup; Stloc n; Ldc_I4 100000; Blt more; Ret 0
        .class Link Make 1; .field next object
        .method Make; Ldarg 0; Ldarg 1; Stfld next; Ret 0)");
    // Loading comes before the count, so that objects made by loading are not taken for leaks.
    patch.Load();
    const int before = CountObjects();
    patch.Run();
    EXPECT_EQ(CountObjects(), before);
}

TEST(PatchErrors, TheStacksKeepNothingAliveHoweverACallEnds) {
    // Each method ends while tools lie on its stack or in a local: by a return, by an error
    // rethrown from an inner frame, and by adding two objects.
    Patch patch(R"(
        .method Returns; Newobj Smithy.Tool(); Stloc a; Newobj Smithy.Tool(); Ldarg 0; Call Idle 1; Ldc_I4 1; Ret 1
        .method Idle; Ret 0
        .method Throws; Newobj Smithy.Tool(); Ldarg 0; Call Inner 1; Ret 0
        .method Inner; Newobj Smithy.Tool(); Stloc a; from:)" +
                Crack + R"(to: Ret 0; again: Rethrow; .catch * from to again
        .method Breaks; Newobj Smithy.Tool(); Dup; Add; Ret 1)");
    patch.Load();
    const int before = CountObjects();
    for (const char* method : {"Returns", "Throws", "Breaks"}) {
        OutcomeOf([&] { return patch.Run(method, {New<Forge>()}); });
        EXPECT_EQ(CountObjects(), before) << method;
    }
}

TEST(PatchThreads, EachHasItsOwnStacksWhilePatchesComeAndGo) {
    using Sutrane::Core::Internal::VirtualMachine;
    std::atomic<int> stacks = 0;
    const auto info = std::exchange(VirtualMachine::Info,
                                    {nullptr, [&](const String& line) { stacks += line == "create thread stack"; }});
    const Bytes twice =
        Patch(".replace Smithy.Forge::Twice(Int32); Ldarg 0; Box Int32; Unbox_Any Int32; Neg; Ret 1").ToBytes();
    PatchManager::Load(twice);

    std::atomic<int> wrong = 0;
    std::vector<std::jthread> callers;
    for (int thread = 0; thread < 3; ++thread)
        callers.emplace_back([&] {
            // Counting starts at 1 because 0 doubled and 0 negated are the same; other numbers
            // here tell the compiled body from the patch.
            for (int number = 1; number < 5000; ++number) wrong += Forge::Twice(number) != -number;
        });
    for (int load = 0; load < 20; ++load) PatchManager::Load(twice);
    // Clearing joins the threads; until then both counts could still change.
    callers.clear();

    EXPECT_EQ(wrong, 0);
    EXPECT_EQ(stacks, 3);
    // The hook refers to the local stacks, so it has to go before that local does.
    VirtualMachine::Info = info;
}
