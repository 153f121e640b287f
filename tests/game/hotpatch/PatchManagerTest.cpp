#include <linux/filter.h>
#include <linux/seccomp.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/syscall.h>
#include <thread>

#include "engine/script/ScriptEnvironment.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/Interfaces.h"
#include "game/hotpatch/load/TypeNames.h"
#include "tests/game/hotpatch/Outcome.h"

using namespace Smithy;
using Sutrane::Core::PatchError;
using Sutrane::Core::Shared::PatchFile;
using testing::ElementsAre;

namespace {

std::string TwiceGives(int result) {
    return fmt::format(".replace Smithy.Forge::Twice(Int32); Ldc_I4 {}; Ret 1;", result);
}

const std::string ToolIsFree = ".replace Smithy.Tool::Price(); Ldc_I4 0; Ret 1;";

struct Refusal {
    std::string source;
    std::string complaint;
    std::function<void(PatchFile&)> spoil = [](PatchFile&) {};
};

/// Each of these patches also has a sound part, of which nothing may be left.
void ExpectRefusals(const std::vector<Refusal>& refusals) {
    Patch(TwiceGives(1)).Load();
    for (const auto& [source, complaint, spoil] : refusals) {
        Patch patch(source + ";" + ToolIsFree + TwiceGives(2));
        spoil(*patch.file);
        EXPECT_THAT([&] { patch.Load(); }, testing::ThrowsMessage<PatchError>(testing::HasSubstr(complaint))) << source;
        EXPECT_EQ(Forge::Twice(5), 1) << source;
        EXPECT_EQ(New<Tool>()->Price(), 10) << source;
    }
}

/// As a strict phone does, for the calling thread and for good.
bool ForbidWritingToCode() {
    sock_filter steps[] = {
        BPF_STMT(BPF_LD | BPF_W | BPF_ABS, offsetof(seccomp_data, nr)),
        BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, SYS_mprotect, 0, 3),
        BPF_STMT(BPF_LD | BPF_W | BPF_ABS, offsetof(seccomp_data, args[2])),
        BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, PROT_READ | PROT_WRITE | PROT_EXEC, 0, 1),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ERRNO | EACCES),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ALLOW),
    };
    const sock_fprog filter{std::size(steps), steps};
    return prctl(PR_SET_NO_NEW_PRIVS, 1, 0, 0, 0) == 0 && prctl(PR_SET_SECCOMP, SECCOMP_MODE_FILTER, &filter) == 0;
}

} // namespace

TEST(PatchManager, ALaterPatchTakesThePlaceOfTheModulesEarlierOne) {
    const PatchLog log;
    Patch(TwiceGives(1) + ToolIsFree).Load();
    EXPECT_THAT(log.lines, ElementsAre("SutraneProcess patchFunction [Twice] in assembly [Game]",
                                       "SutraneProcess patchFunction [Price] in assembly [Game]"));
    Patch(TwiceGives(2)).Load();
    EXPECT_EQ(Forge::Twice(5), 2);
    EXPECT_EQ(New<Tool>()->Price(), 10);

    Patch forAnother(TwiceGives(3));
    forAnother.file->WrappersManagerTypeListName = {"WrappersManagerImplOther"};
    forAnother.Load();
    EXPECT_EQ(Forge::Twice(5), 2);

    Patch("").Load();
    EXPECT_EQ(Forge::Twice(5), 10);
}

TEST(PatchManager, ABodyThatLoadsItsSuccessorRunsToItsEnd) {
    const Ref<Forge> forge = New<Forge>();
    forge->extra = Patch("").ToBytes();
    PatchManager::Load(Patch(R"(.replace Smithy.Forge::TryTemper()
        Ldarg 0; Ldfld Smithy.Forge::extra; CallExtern Sutrane.Core.PatchManager::Load(System.Byte[])
        Ldstr "last words"; Ret 1)")
                           .ToBytes());
    EXPECT_EQ(forge->TryTemper(), "last words");
    EXPECT_EQ(forge->TryTemper(), "fine");
}

TEST(PatchManager, TheScriptComesFirstAndThenThePatch) {
    const Ref<ScriptEnvironment> scripts = New<ScriptEnvironment>();
    scripts->Run("Script.Replace(Smithy.Forge, 'Twice', function() return 7 end)", "mend");
    Patch(TwiceGives(1)).Load();
    EXPECT_EQ(Forge::Twice(5), 7);
    scripts->Close();
    EXPECT_EQ(Forge::Twice(5), 1);
}

TEST(PatchManager, ArgumentsResultsAndErrorsCrossBothWays) {
    Patch(R"(
        .replace Smithy.Forge::Mix(SByte, UInt32, Int64, Single, Double, Boolean, Char, Smithy.Metal)
            Ldarg 1; Ldarg 6; Add; Ldarg 7; Add; Ldarg 8; Add; Conv_I8; Ldarg 2; Conv_U8; Add; Ldarg 3; Add; Conv_R8
            Ldarg 4; Conv_R8; Add; Ldarg 5; Add; Neg; Ret 1
        .replace Smithy.Forge::Haggle(Int32&, String&)
            Ldarg 1; Dup; Ldind_I4; Ldc_I4 2; Div; Stind_I4; Ldarg 2; Ldstr "half"; Stind_Ref; Ldc_I4 2; Ret 1
        .replace Smithy.Point::Shift(Int32); Ldarg 0; Ldarg 1; Stfld Smithy.Point::y; Ret 0
        .replace Smithy.Forge::Temper(); Ldstr "too hot"; Newobj FormatError(String); Throw
        .replace Smithy.Forge::Twice(Int32); Ldnull; Ret 1)")
        .Load();
    const Ref<Forge> forge = New<Forge>();

    EXPECT_EQ(forge->Mix(-1, UINT_MAX, 10, 0.5f, 0.25, true, u'A', Metal::Gold), -4294967570.75);
    int price = 10;
    String answer;
    EXPECT_TRUE(forge->Haggle(price, answer));
    EXPECT_EQ(price, 5);
    EXPECT_EQ(answer, "half");
    forge->edge.tip.Shift(4);
    EXPECT_EQ(forge->edge.tip.y, 4);
    EXPECT_EQ(forge->TryTemper(), "(mi: 3, pc: 3) too hot");
    EXPECT_THROW(Forge::Twice(1), InvalidCast);
}

TEST(PatchManager, ResolvesQualifiedNames) {
    const std::string version = ", Version=1.0.0.0, Culture=neutral, PublicKeyToken=null";
    const std::pair<std::string, const TypeInfo*> cases[] = {
        {"Smithy.Forge+Order, Game" + version, &TypeOf<Forge::Order>()},
        {"Smithy.Forge, Engine", nullptr},
        {"Error, Engine", &TypeOf<Error>()},
        {"Sutrane.Core.Overflow, Sutrane.Core" + version, &TypeOf<Sutrane::Core::Overflow>()},
        {"System.Int32, Standard" + version, &TypeOf<int>()},
        {"System.Files", nullptr},
        {"Smithy.Point[], Game", &TypeOf<List<Point>>()},
        {"System.Collections.Generic.List`1[[Smithy.Point, Game" + version + "]], Standard", &TypeOf<List<Point>>()},
        {"System.Collections.Generic.Dictionary`2[[System.String],[System.Int32]]", &TypeOf<Map<String, int>>()},
        {"System.Collections.Generic.List`1[[Smithy.Seal]]", nullptr},
        {"System.Nullable`1[System.Int32]", &TypeOf<std::optional<int>>()},
        {"System.Func`2[[System.Int32],[System.Int32]]", &TypeOf<Callback<int(int)>>()},
        {"System.Action`1[[System.Int32]]", &TypeOf<Callback<void(int)>>()},
        {"System.Collections.Generic.IEnumerable`1[[System.Int32]]", &TypeOf<List<int>>()},
        {"System.Predicate`1[[Smithy.Seal]]", nullptr},
        {"System.Collections.Generic.List`1+Enumerator[[System.Int32]]", &TypeOf<Sutrane::Core::IEnumerator>()},
        {"System.Func`0[]]", nullptr},
        {"", nullptr},
    };
    for (const auto& [name, type] : cases) EXPECT_EQ(Sutrane::Core::Internal::ResolveType(name).type, type) << name;
}

TEST(PatchManager, WhatTheProgramLacksIsLoggedAndFailsOnlyWhenItIsUsed) {
    const PatchLog log;
    Patch patch(TwiceGives(1) + R"(
        .method Unused; Ldsfld Gone::field; CallExtern Gone::Run(); CallExtern Smithy.Forge::Twice(Gone)
        CallExtern Smithy.Forge::Haggle(Int32, String); CallExtern Smithy.Forge::Twice[Int32](); Ret 0)");
    patch.file->InterfaceBridgeTypeListName.Add("Bridge");
    patch.file->WrappersManagerTypeListName.AddRange({"Manager", "Smithy.Tool"});
    patch.file->IdMapAssemblyQualifierListName.Add("Ids");
    patch.Load();

    EXPECT_EQ(Forge::Twice(5), 1);
    EXPECT_THAT(
        log.lines,
        ElementsAre("SutraneError: assembly may be not injected yet, cann't find [Bridge]",
                    "SutraneError: can not load type [Gone]", "SutraneError: readMethod externType 4 is null [Gone]",
                    "SutraneError: readMethod externType 5 is null [Gone]",
                    "SutraneError: can not load method 2 [Haggle] of [Smithy.Forge]",
                    "SutraneError: can not load generic method [Twice] of [Smithy.Forge]",
                    "SutraneError: can not load field 0 in externTypes [Gone]",
                    "SutraneError: cann't find WrappersManagerImpType [Manager]",
                    "SutraneError: cann't create WrappersManager [Smithy.Tool], Activator.CreateInstance return null",
                    "SutraneError: cann't find idMapType: [Ids]",
                    "SutraneProcess patchFunction [Twice] in assembly [Game]"));
}

TEST(PatchManager, AMissingManagerKeepsItsPlaceAndLeavesTheCallbacksOfObjects) {
    const auto make = [](const std::string& type, int manager) {
        Patch patch("Ldnull; Ldc_I4 @Echo; Newobj " + type +
                    "(System.Object, System.IntPtr); Ret 1; .method Echo; Ldarg 0; Ret 1");
        patch.file->WrappersManagerTypeListName.Insert(0, "WrappersManagerImplOther");
        patch.file->MethodBodies[0]->Instructions[3]->Operand |= manager << 16;
        return patch.Run();
    };
    EXPECT_EQ(make("Callback<Int32(Int32)>", 1).To<Callback<int(int)>>()(4), 4);
    EXPECT_THROW(make("Callback<Int32(Int32)>", 0), Sutrane::Core::InvalidProgram);
    Any word = "echo";
    EXPECT_EQ(InvokeCallback(make("Callback<String(String)>", 0), {&word, 1}), word);
}

TEST(PatchManager, APatchThatDoesNotFitTheProgramChangesNothing) {
    const std::string type = ".class Own Make 0; .method Make; Ret 0;";
    ExpectRefusals({
        {"", "SutraneError: instruction magic not match, expect 317431043901, but got 5",
         [](PatchFile& file) { file.Magic = 5; }},
        {"", "lacks NewClasses", [](PatchFile& file) { file.NewClasses = nullptr; }},
        {"", "lacks Signature", [](PatchFile& file) { file.InterpretMethods[1]->Signature = nullptr; }},
        {"", "no type 40", [](PatchFile& file) { file.InterpretMethods[1]->Signature->DeclaringTypeId = 40; }},
        {"", "no method -1", [](PatchFile& file) { file.InterpretMethods[1]->MethodBodyId = -1; }},
        {"", "cann't find id field: Smithy-Tool-Price0",
         [](PatchFile& file) { file.IdMapAssemblyQualifierListName = {}; }},
        {"", "SutraneError Smithy.Tool class is expected to be a new class , but it already exists ",
         [](PatchFile& file) { file.NewClasses.Add("Smithy.Tool"); }},
        {"Ldsfld Smithy.Forge::gone; Ret 1", "SutraneError: can not load field [gone] of Smithy.Forge"},
        {".replace Smithy.Forge::Melt(); Ret 0", "no method [Melt]"},
        {".replace Smithy.Forge+Order::Count(Int32); Ldarg 1; Ret 1",
         "cann't find id field: Smithy-Forge-Order-Count1, for Int32 Smithy.Forge+Order.Count(Int32)"},
        {".replace Files::Delete(String); Ldc_I4 0; Ret 1", "cann't find id field: Files-Delete0"},
        {".replace Sutrane.Core.PatchManager::Load(Byte[]); Ret 0",
         "cann't find id field: Sutrane-Core-PatchManager-Load0"},
        {".replace Smithy.Forge::Temper(); Ldarg 1; Pop; Ret 0", "does not fit a call with 1 arguments"},
        {".replace Smithy.Forge::TryTemper(); Ret 0", "and a result"},
        {".static x Int32 Init; .method Init; Ldarg 0; Pop; Ret 0", "does not fit a call with 0 arguments"},
        {type + ".implements Smithy.Tool Make", "can not find id for Smithy.Tool"},
        {type + ".implements System.Collections.IEnumerator Make", "invalid length of methodId array"},
        {type, "too short", [](PatchFile& file) { file.AnonymousTypes[0]->VirtualTable.RemoveAt(0); }},
        {type, "no method 9", [](PatchFile& file) { file.AnonymousTypes[0]->VirtualTable[1]->MethodId = 9; }},
        {type, "no type 8", [](PatchFile& file) { file.AnonymousTypes[0]->FieldExternalTypeIds.Add(9); }},
    });
}

TEST(PatchManager, WhenCodeCanNoLongerBeWrittenTheEarlierPatchStaysAndCanStillBeTakenOut) {
    Patch(TwiceGives(1)).Load();
    std::thread([] {
        if (!ForbidWritingToCode()) GTEST_SKIP() << "this kernel filters no system calls";
        EXPECT_THAT([] { Patch(TwiceGives(2) + ToolIsFree).Load(); },
                    testing::ThrowsMessage<Error>(testing::HasSubstr("cannot be written")));
        EXPECT_EQ(Forge::Twice(5), 1);
        EXPECT_EQ(New<Tool>()->Price(), 10);

        Patch("Ret 0").Load();
        EXPECT_EQ(Forge::Twice(5), 10);
    }).join();
}

TEST(PatchManager, AHugeTypePatternIsGivenUpAtOnce) {
    std::string pattern;
    while (pattern.size() < 3'000'000) pattern += "!!0";
    const PatchLog log;
    const Patch patch("CallExtern Smithy.Forge::Twice[Int32](" + pattern + "); Ret 0");
    const Bytes bytes = patch.ToBytes();

    const std::clock_t start = std::clock();
    PatchManager::Load(bytes);
    EXPECT_LT(std::clock() - start, 3 * CLOCKS_PER_SEC);
    EXPECT_THAT(log.lines, testing::Contains(testing::HasSubstr("can not load generic method [Twice]")));
}

TEST(PatchVerifier, AnUnsoundBodyRefusesTheWholePatch) {
    const std::string guarded = "from: Nop; to: Ret 0; handler: Pop; Ret 0; .catch * from to handler";
    const auto handler = [](PatchFile& file) { return file.MethodBodies[0]->ExceptionHandlers[0]; };
    ExpectRefusals({
        {"Nop; Ret 0", "invalid code!", [](PatchFile& file) { file.MethodBodies[0]->Instructions.RemoveAt(0); }},
        {".method Main locals -1; Ret 0", "invalid code!"},
        {"181; Ret 0", "(mi: 0, pc: 1) there is no such instruction"},
        {"Nop", "runs past its end"},
        {"Ret 0; Ldc_I8", "cut short"},
        {"Ldc_I4 0; Switch #-1; Ret 0", "cut short"},
        {"Br #-1", "no instruction"},
        {"Br #2147483647", "no instruction"},
        {"Br #2; Ldc_I8 18; Ret 0", "no instruction"},
        {"Leave #0; Ret 0", "no instruction"},
        {"Ldc_I4 0; Switch #2; 2 #9; Ret 0", "no instruction"},
        {"Ldloc #0; Ret 1", "no local 0"},
        {"Ldarg -1; Ret 1", "no argument -1"},
        {"Ldstr #0; Ret 1", "no string 0"},
        {"Ldtype #9; Ret 1", "no type 9"},
        {"Ldsfld #0; Ret 1", "no field 0"},
        {"Ldsfld #-1; Ret 1", "no static field 0"},
        {"Call #9; Ret 0", "no method 9"},
        {"CallExtern #0; Ret 0", "no external method 0"},
        {"Newanon #0; Ret 0", "no anonymous type 0"},
        {"Endfinally 0", "no handler 0"},
        {"Ldc_I4 1; Add; Ret 1", "holds too little"},
        {"Ldnull; Nop 1; Constrained Int32; Ret 0", "holds too little"},
        {".method Main stack 1; Ldnull; Dup; Ret 0", "deeper than the body says"},
        {"again: Ldnull; Br again", "different depths"},
        {"Ldarg 0; Brtrue some; Ret 0; some: Ldnull; Ret 1", "only some returns"},
        {"Call Other 0; Ret 0; .method Other; Ldarg 0; Ret 1", "too few arguments"},
        {"Callvirt Main 0; Ret 0", "no receiver"},
        {"Ldc_I4 1; CallExtern Smithy.Forge->Twice(Int32); Ret 1", "arguments do not fit"},
        {"Ldc_I4 1; Newobj Smithy.Forge::Twice(Int32); Ret 1", "no constructor"},
        {".method Main stack 0;" + guarded, "deeper than the body says"},
        {guarded, "no instruction", [&](PatchFile& file) { handler(file)->HandlerStart = 5; }},
        {guarded, "outside the body", [&](PatchFile& file) { handler(file)->TryEnd = 6; }},
        {guarded, "no such kind", [&](PatchFile& file) { handler(file)->HandlerType = 3; }},
    });
}
