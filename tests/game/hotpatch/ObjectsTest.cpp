/*
 * Runs short patch bodies against the Smithy classes and compares what comes out, written as type
 * and value or as error and message, with the expected text. Argument 0 of the bodies in the
 * tables is a Forge, and a body without a Ret gives the value on top of its stack; one that is
 * followed by further methods writes Ret 1 itself. The source pieces below are joined by plain
 * concatenation, so each must bring the semicolons its neighbours lack. The later tests keep a
 * Patch of their own, because they need its static fields, objects or callbacks to last over
 * several calls.
 */
#include "game/hotpatch/Interfaces.h"
#include "tests/game/hotpatch/Outcome.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"

using namespace Smithy;
using testing::ElementsAre;

namespace {

// Walks by address from the forge to the struct inside a struct, so that what follows changes the
// original.
const std::string Tip = "Ldarg 0; Ldflda Smithy.Forge::edge; Ldflda Smithy.Edge::tip;";
// Reads the same place by value, through the object again. A change made to a mere copy would not
// show here.
const std::string TipX = "; Ldarg 0; Ldfld Smithy.Forge::edge; Ldfld Smithy.Edge::tip; Ldfld Smithy.Point::x";
const std::string Counts = "Ldarg 0; Ldfld Smithy.Forge::counts;";
const std::string Stock = "Ldarg 0; Ldfld Smithy.Forge::stock;";
// Initobj gives p its type and zeroes it; before that the local is just an empty slot.
const std::string NewPoint = "Ldloca p; Initobj Smithy.Point;";
// A method for classes that need a constructor or a slot filled but have nothing to do there.
const std::string Nothing = "; .method Nothing; Ret 0";

} // namespace

TEST(PatchObjects, VariablesHoldTheirOwnValues) {
    // The first body loads both texts before storing either, so the two locals swap and give "ba".
    // Look uses the name x after Litter has left "old" in its own, and must see 0: a frame's
    // locals start empty. Storing p in q copies the struct, so writing 5 to q leaves p.x at 0. The
    // last body stores in x a reference to x itself, which has to be reported and not followed
    // forever.
    ExpectOutcomes({
        {R"(Ldstr "a"; Stloc a; Ldstr "b"; Stloc b; Ldloc a; Ldloc b; Stloc a; Stloc b
            Ldloc a; Ldloc b; CallExtern String::Concat(String, String))",
         "String ba"},
        {R"(Call Litter 0; Call Look 0; Ret 1
            .method Litter; Ldstr "old"; Stloc x; Ret 0
            .method Look; Ldloc x; Ret 1)",
         "Int32 0"},
        {NewPoint + "Ldloc p; Stloc q; Ldloca q; Ldc_I4 5; Stfld Smithy.Point::x; Ldloc p; Ldfld Smithy.Point::x",
         "Int32 0"},
        {NewPoint + "Ldloca p; Ldflda Smithy.Point::x; Ldc_I4 5; Stind_I4; Ldloc p; Ldfld Smithy.Point::x", "Int32 5"},
        {R"(Ldloca x; Call Fill 1; Ldloc x; Ret 1
            .method Fill; Ldarg 0; Ldstr "filled"; Stind_Ref; Ret 0)",
         "String filled"},
        {"Ldc_I4 1; Ldind_I4", "InvalidProgram: *Ldind_I4 expect ref, but got Integer"},
        {"Ldloca x; Stloc x; Ldloc x; Ldfld Smithy.Forge::heat", "InvalidProgram: *a reference leads to itself"},
    });
}

TEST(PatchObjects, FieldsAreReadAndWrittenByTheirTypes) {
    // Small types come onto the stack as Int32, so a Metal is just 200 until Box names its type
    // and makes it Gold. The seal is 2 to the power of 40 and would be lost in 32 bits. A store
    // checks the field's type as well: a Forge does not go into a field for a Tool.
    ExpectOutcomes({
        {"Ldarg 0; Ldc_I4 200; Stfld Smithy.Forge::metal; Ldarg 0; Ldfld Smithy.Forge::metal; Box Smithy.Metal",
         "Metal Gold"},
        {"Ldarg 0; Ldfld Smithy.Forge::seal", "Int64 1099511627776"},
        {"Ldarg 0; Ldc_I4 1; Stfld Smithy.Forge::open; Ldarg 0; Ldflda Smithy.Forge::open; Ldind_U1", "Int32 1"},
        {"Ldc_I4 4; Stsfld Smithy.Forge::Lit; Ldsflda Smithy.Forge::Lit; Ldind_I4", "Int32 4"},
        {"Ldnull; Ldfld Smithy.Forge::heat", "NullReference: *"},
        {"Ldarg 0; Ldfld Smithy.Point::x", "InvalidCast: *Forge is no Point"},
        {"Ldarg 0; Ldarg 0; Stfld Smithy.Forge::tool; Ldnull", "InvalidCast: *Forge is no Tool"},
        {"Ldsfld Gone::field", "InvalidProgram: (mi: 0, pc: 1) "},
    });
}

TEST(PatchObjects, AStructIsChangedWhereItLies) {
    // Makes a list of two points, keeps it in a local and leaves the address of element 1 on the
    // stack.
    const std::string second = "Ldc_I4 2; Newarr Smithy.Point; Dup; Stloc list; Ldc_I4 1; Ldelema;";
    // Fetches element 1 afresh from the list, by value, to see whether the write reached it.
    const std::string secondX = "; Ldloc list; Ldc_I4 1; Ldelem_Any; Ldfld Smithy.Point::x";
    const std::string homeX = "; Ldsfld Smithy.Forge::Home; Ldfld Smithy.Point::x";
    // The same write is tried by Stfld, through the address of x, and by a compiled method that
    // changes its own struct, on a field, a list element, a static field and a local. The last
    // body is the opposite case: Spoil writes to its argument, which is a copy, so the static own
    // keeps its 0.
    ExpectOutcomes({
        {Tip + "Ldc_I4 3; Stfld Smithy.Point::x" + TipX, "Int32 3"},
        {Tip + "Ldflda Smithy.Point::x; Ldc_I4 4; Stind_I4" + TipX, "Int32 4"},
        {Tip + "Ldc_I4 5; CallExtern Smithy.Point->Shift(Int32)" + TipX, "Int32 5"},
        {second + "Ldflda Smithy.Point::x; Ldc_I4 6; Stind_I4" + secondX, "Int32 6"},
        {second + "Ldc_I4 7; CallExtern Smithy.Point->Shift(Int32)" + secondX, "Int32 7"},
        {"Ldsflda Smithy.Forge::Home; Ldflda Smithy.Point::x; Ldc_I4 8; Stind_I4" + homeX, "Int32 8"},
        {NewPoint +
             "Ldloca p; Ldc_I4 9; CallExtern Smithy.Point->Shift(Int32); Ldloca p; CallExtern Smithy.Point->Sum()",
         "Int32 9"},
        {R"(Ldsfld own; Call Spoil 1; Ldsfld own; Ldfld Smithy.Point::x; Ret 1; .static own Smithy.Point
            .method Spoil; Ldarga 0; Ldc_I4 1; Stfld Smithy.Point::x; Ret 0)",
         "Int32 0"},
    });
}

TEST(PatchObjects, ArraysAreTheGamesLists) {
    // Stores one value in a list of length 1 and reads it back. Dup keeps the list on the stack
    // for the load, since the store uses up its own reference.
    const auto stored = [](std::string type, std::string value, std::string store, std::string load) {
        return fmt::format("Ldc_I4 1; Newarr {}; Dup; Ldc_I4 0; {}; {}; Ldc_I4 0; {}", type, value, store, load);
    };
    // The element type decides what is kept, not the store instruction: 200 as an SByte is 200 -
    // 256 = -56, 2 as a Boolean is 1, and -1 as a Char is 65535. Taking the address of element 0
    // in an empty list succeeds, and the index is checked when the address is read. That counts is
    // empty there, after an earlier body gave it three elements, also shows that the bodies do not
    // share a forge.
    ExpectOutcomes({
        {stored("SByte", "Ldc_I4 200", "Stelem_I1", "Ldelem_I1"), "Int32 -56"},
        {stored("Boolean", "Ldc_I4 2", "Stelem_I1", "Ldelem_U1"), "Int32 1"},
        {stored("Char", "Ldc_I4 -1", "Stelem_I2", "Ldelem_I2"), "Int32 65535"},
        {stored("UInt64", "Ldc_I8 -2", "Stelem_I8", "Ldelem_I8"), "Int64 -2"},
        {stored("Double", "Ldc_R8 1.5", "Stelem_R8", "Ldelem_Any"), "Double 1.5"},
        {stored("Smithy.Metal", "Ldc_I4 200", "Stelem_Any", "Ldelem_U1"), "Int32 200"},
        {stored("Smithy.Tool", "Newobj Smithy.Hammer()", "Stelem_Ref", "Ldelem_Ref"), "Hammer Smithy.Hammer"},
        {stored("Smithy.Tool", "Ldarg 0", "Stelem_Ref", "Ldelem_Ref"), "ArrayTypeMismatch: *"},
        {stored("System.Object", "Ldc_I4 1", "Stelem_Ref", "Ldelem_Ref"), "ArrayTypeMismatch: *"},
        {stored("Single", "Ldc_R4 1", "Stelem_R4", "Ldelem_I4"), "NullReference: *"},
        {"Ldarg 0; Ldc_I4 3; Newarr Int32; Stfld Smithy.Forge::counts;" + Counts + "Ldlen", "Int32 3"},
        {Counts + "Ldc_I4 0; Ldelema; Pop; Ldc_I4 1", "Int32 1"},
        {Counts + "Ldc_I4 0; Ldelema; Ldind_I4", "IndexOutOfRange: *"},
        {"Ldc_I4 -1; Newarr Int32", "Overflow: *"},
        {"Ldc_I4 2147483647; Newarr Int32", "Overflow: *"},
        {"Ldarg 0; Ldlen", "InvalidCast: *Forge is no list"},
    });
}

TEST(PatchObjects, BoxesAndCasts) {
    // Box gives a plain number its type: -1 as a UInt32 is 4294967295. A boxed Metal can be
    // unboxed to its number, yet Isinst does not take it for an Int32. A failed Isinst gives null
    // where Castclass throws, and null passes Castclass. The crate is stored in itself, so
    // ToString has to stop at some depth; the last line of that body cuts the ring again, as
    // counted references would keep it alive.
    ExpectOutcomes({
        {"Ldc_I4 1; Box Boolean", "Boolean True"},
        {"Ldc_I4 -1; Box UInt32", "UInt32 4294967295"},
        {"Ldc_I4 200; Box Smithy.Metal; Unbox_Any Int32", "Int32 200"},
        {"Ldc_I4 -3; Box Int16; Unbox_Any Int16", "Int32 -3"},
        {"Ldnull; Unbox_Any Int32", "NullReference: *"},
        {"Ldarg 0; Unbox_Any Int32", "NotImplemented: *Unbox a Smithy.Forge to Int32"},
        {"Ldarg 0; Unbox_Any Smithy.Point", "InvalidCast: *"},
        {"Ldloca x; Box Int32", "InvalidProgram: *to box a StackReference"},
        {"Newobj Smithy.Hammer(); Isinst Smithy.Tool", "Hammer Smithy.Hammer"},
        {"Newobj Smithy.Tool(); Isinst Smithy.Hammer", "none"},
        {"Ldc_I4 0; Box Smithy.Metal; Isinst Int32", "none"},
        {"Ldnull; Castclass Smithy.Tool", "none"},
        {"Ldarg 0; Castclass Smithy.Tool", "InvalidCast: *Tool is not assignable from Forge"},
        {"Ldc_I4 200; Stloc m; Ldloca m; Nop 0; Constrained Smithy.Metal; CallExtern System.Object->ToString()",
         "String Gold"},
        {R"(Ldloca crate; Initobj Smithy.Crate; Ldloc crate; Box Smithy.Crate; Stloc box
            Ldloc box; Ldloc box; Stfld Smithy.Crate::content; Ldloc box; CallExtern System.Object->ToString()
            Ldloc box; Ldnull; Stfld Smithy.Crate::content)",
         "String ((((...))))"},
        {"Ldarg 0; CallExtern System.Object->GetType(); Ldtype Smithy.Forge; Ceq", "Int32 1"},
        {R"(Ldtoken Smithy.Forge+Order; CallExtern System.Type::GetTypeFromHandle(System.RuntimeTypeHandle)
            CallExtern System.Type->get_FullName())",
         "String Smithy.Forge+Order"},
    });
}

TEST(PatchObjects, CompiledMethodsAreCalledAsCompiledCodeCallsThem) {
    // Each argument is converted to the type of its parameter, so the same -1 arrives as -1 for
    // SByte and as 4294967295 for UInt32. The sum is -1 + 4294967295 + 10 + 0.5 + 0.25 + 1 + 65 +
    // 200 = 4294967570.75. Haggle writes through both references, so the caller's locals hold 8
    // and "one off" afterwards. Price called by the name of Tool still finds the override of
    // Hammer, 25, while __Base_Price gives the parent's 10.
    ExpectOutcomes({
        {R"(Ldarg 0; Ldc_I4 -1; Ldc_I4 -1; Ldc_I8 10; Ldc_R4 0.5; Ldc_R8 0.25; Ldc_I4 1; Ldc_I4 65; Ldc_I4 200
            CallExtern Smithy.Forge->Mix(SByte, UInt32, Int64, Single, Double, Boolean, Char, Smithy.Metal))",
         "Double 4294967570.75"},
        {R"(Ldc_I4 9; Stloc price; Ldarg 0; Ldloca price; Ldloca answer
            CallExtern Smithy.Forge->Haggle(Int32&, String&); Pop
            Ldloc answer; Ldloc price; Box Int32; CallExtern String::Concat(System.Object, System.Object))",
         "String one off8"},
        {"Newobj Smithy.Hammer(); CallExtern Smithy.Tool->Price()", "Int32 25"},
        {"Newobj Smithy.Hammer(); CallExtern Smithy.Hammer->__Base_Price()", "Int32 10"},
        {"Newobj Smithy.Forge+Order(); Ldc_I4 4; CallExtern Smithy.Forge+Order->Count(Int32)", "Int32 5"},
        {Counts + "CallExtern Smithy.Forge::Convert[Int32](List<!!0>)", "String Int32 of 0"},
        {"Ldnull; CallExtern Smithy.Tool->Price()", "NullReference: *"},
        {"Ldstr \"2\"; CallExtern Smithy.Forge::Twice(Int32)", "InvalidCast: *String is no Int32"},
        {"Ldarg 0; CallExtern Smithy.Forge->Melt()", "MissingMember: *"},
    });
}

TEST(PatchObjects, TextsListsMapsAndOptionalValues) {
    const std::string add = "CallExtern List<Int32>->Add(Int32);";
    // Adds 3 and 4 to the forge's list and leaves the list on the stack for the call under test.
    // Each Dup is used up by one Add.
    const std::string threeAndFour = Counts + "Dup; Ldc_I4 3;" + add + "Dup; Ldc_I4 4;" + add;
    // Puts "nails" with 7 into the forge's map and leaves the map on the stack. Used twice in one
    // body, it adds the same key again, which is an ArgumentError.
    const std::string nails =
        Stock + "Dup; Ldstr \"nails\"; Ldc_I4 7; CallExtern Map<String, Int32>->Add(String, Int32);";
    // Takes the address and not the value, since the constructor and Initobj have to change the
    // field in place.
    const std::string limit = "Ldarg 0; Ldflda Smithy.Forge::limit;";
    // Length and index count UTF-16 units: the emoji takes two, so the text has 3, and unit 1 is
    // the first half of the pair, 55357. Remove takes a value and not an index: without the 3,
    // element 0 is 4. A null list counts 0 elements, but adding to it is an error. TryGetValue
    // leaves 1 for success and writes 7 to n, together 8.
    ExpectOutcomes({
        {"Ldstr \"a😀\"; CallExtern String->get_Length()", "Int32 3"},
        {"Ldstr \"a😀\"; Ldc_I4 1; CallExtern String->get_Chars(Int32)", "Int32 55357"},
        {"Ldstr \"a\"; Ldc_I4 1; CallExtern String->get_Chars(Int32)", "IndexOutOfRange: *"},
        {"Ldstr \"{0:N0}!\"; Ldc_I4 1234; Box Int32; CallExtern String::Format(String, System.Object)",
         "String 1,234!"},
        {"Ldstr \"\"; Ldnull; CallExtern String::op_Equality(String, String)", "Int32 0"},
        {threeAndFour + "Ldc_I4 4; CallExtern List<Int32>->IndexOf(Int32)", "Int32 1"},
        {threeAndFour + "Dup; Ldc_I4 3; CallExtern List<Int32>->Remove(Int32); Pop; Ldc_I4 0; CallExtern "
                        "List<Int32>->get_Item(Int32)",
         "Int32 4"},
        {threeAndFour + "Ldc_I4 3; Ldc_I4 0; CallExtern List<Int32>->Insert(Int32, Int32); Ldnull",
         "IndexOutOfRange: *"},
        {"Ldnull; CallExtern List<Int32>->get_Count()", "Int32 0"},
        {"Ldnull; Ldc_I4 1;" + add + "Ldnull", "NullReference: *"},
        {"Ldarg 0; Ldfld Smithy.Forge::journal; Ldc_I4 1;" + add + "Ldnull", "InvalidCast: *"},
        {nails + "Ldstr \"nails\"; Ldloca n; CallExtern Map<String, Int32>->TryGetValue(String, Int32&); Ldloc n; Add",
         "Int32 8"},
        {nails + "CallExtern Map<String, Int32>->get_Keys(); Ldc_I4 0; Ldelem_Ref", "String nails"},
        {nails + "CallExtern Map<String, Int32>->get_Values(); Ldc_I4 0; Ldelem_I4", "Int32 7"},
        {nails + "Ldstr \"tacks\"; CallExtern Map<String, Int32>->get_Item(String)", "KeyNotFound: *"},
        {nails + nails + "Ldnull", "ArgumentError: *"},
        {limit + "CallExtern Nullable<Int32>->get_HasValue()", "Int32 0"},
        {limit + "Ldc_I4 6; CallExtern Nullable<Int32>->.ctor(Int32);" + limit +
             "CallExtern Nullable<Int32>->get_Value()",
         "Int32 6"},
        {R"(Ldarg 0; Ldc_I4 6; Newobj Nullable<Int32>(Int32); Stfld Smithy.Forge::limit;)" + limit +
             "Initobj Nullable<Int32>;" + limit + "CallExtern Nullable<Int32>->GetValueOrDefault()",
         "Int32 0"},
    });
}

TEST(PatchObjects, ListsAndMapsAreSortedSearchedAndWalked) {
    // Builds the list 3, 4, 2, keeps it in a local and leaves it on the stack for the code that
    // follows. The local is needed because calls such as Sort return nothing to look at.
    const auto onThreeFourTwo = [](std::string_view rest) {
        std::string source = Counts;
        for (const char* number : {"3", "4", "2"})
            source += fmt::format("Dup; Ldc_I4 {}; CallExtern List<Int32>->Add(Int32);", number);
        return fmt::format("{} Stloc list; Ldloc list; {}", source, rest);
    };
    const std::string first = "; Ldloc list; Ldc_I4 0; CallExtern List<Int32>->get_Item(Int32)";
    // A pattern for a callback made of the patch's method Own and the list method that takes it:
    // {0} is the callback's type, {1} the list method. The target is null, so the arguments of Own
    // start at 0.
    const std::string with = "Ldnull; Ldc_I4 @Own; Newobj System.{0}(System.Object, System.IntPtr)"
                             "; CallExtern List<Int32>->{1}(System.{0})";
    // The pattern is a string made at run time, which fmt accepts only through fmt::runtime.
    const std::string sort = fmt::format(fmt::runtime(with), "Comparison`1[[System.Int32]]", "Sort");
    const std::string find = fmt::format(fmt::runtime(with), "Predicate`1[[System.Int32]]", "Find");
    // Dup keeps the enumerator for the next step, and Pop drops the answer of MoveNext.
    const std::string step = "; Dup; CallExtern System.Collections.IEnumerator->MoveNext(); Pop";
    const std::string current = "; CallExtern System.Collections.IEnumerator->get_Current()";
    // Own as argument 1 minus argument 0 sorts downwards, so 4 comes first. A comparison that
    // answers -1 whatever it is given has no valid order; the sort must still end with all three
    // elements. Find gives the first match, 4, and the default 0 when nothing matches. AddRange of
    // a list to itself doubles it to 6 and must not chase its own growing end. Two steps of the
    // enumerator stand on the second element, 4.
    ExpectOutcomes({
        {onThreeFourTwo("CallExtern List<Int32>->Sort()") + first, "Int32 2"},
        {onThreeFourTwo("CallExtern List<Int32>->Reverse()") + first, "Int32 2"},
        {onThreeFourTwo(sort) + first + "; Ret 1; .method Own; Ldarg 1; Ldarg 0; Sub; Ret 1", "Int32 4"},
        {onThreeFourTwo(sort) + "; Ldloc list; Ldlen; Ret 1; .method Own; Ldc_I4 -1; Ret 1", "Int32 3"},
        {onThreeFourTwo(find) + "; Ret 1; .method Own; Ldarg 0; Ldc_I4 3; Cgt; Ret 1", "Int32 4"},
        {onThreeFourTwo(find) + "; Ret 1; .method Own; Ldc_I4 0; Ret 1", "Int32 0"},
        {onThreeFourTwo("Ldloc list; CallExtern List<Int32>->AddRange(List<Int32>); Ldloc list; Ldlen"), "Int32 6"},
        {onThreeFourTwo("CallExtern List<Int32>->GetEnumerator()") + step + step + current, "Int32 4"},
        {Stock + "Dup; Ldstr \"nails\"; Ldc_I4 7; CallExtern Map<String, Int32>->Add(String, Int32);" +
             "CallExtern Map<String, Int32>->GetEnumerator()" + step + current +
             "; CallExtern System.Collections.Generic.KeyValuePair`2[[System.String],[System.Int32]]->get_Key()",
         "String nails"},
    });
}

TEST(PatchObjects, AStaticConstructorRunsOnceBeforeTheFirstUseOfAnyOfItsFields) {
    // Init is named by first and second but not by runs, so reading runs does not start it. In
    // Main the store to second comes first: Init has to run before it, with 100 and 2 waiting on
    // the stack, and must leave them alone. The result is 100 + 40 + 2 = 142.
    Patch patch(R"(
        .static runs Int32; .static first Int32 Init; .static second Int32 Init
        .method Init; Ldsfld runs; Ldc_I4 1; Add; Stsfld runs; Ldc_I4 40; Stsfld first; Ret 0
        .method Main; Ldc_I4 100; Ldc_I4 2; Stsfld second; Ldsfld first; Add; Ldsfld second; Add; Ret 1
        .method Runs; Ldsfld runs; Ret 1)");
    EXPECT_EQ(patch.Run("Runs"), Any(0));
    EXPECT_EQ(patch.Run(), Any(142));
    // A second run in the same patch gives the same sum, and runs stays at 1, since Init is not
    // started again.
    EXPECT_EQ(patch.Run(), Any(142));
    EXPECT_EQ(patch.Run("Runs"), Any(1));
}

TEST(PatchClasses, ObjectsKeepTheirFieldsAndVirtualMethods) {
    // Everything after the body under test: its Ret 1 and the classes. Pair and Quiet both fill
    // slot 4, with different methods, so a call by slot must look at the object's own class.
    const std::string pair = R"(; Ret 1
        .class Pair Make 2; .field left object; .field right object; .field count number; .field spot Smithy.Point
        .virtual 4 Join
        .method Make; Ldarg 0; CallExtern System.Object->.ctor()
            Ldarg 0; Ldarg 1; Stfld left; Ldarg 0; Ldarg 2; Stfld right; Ret 0
        .method Join; Ldarg 0; Ldfld left; Ldarg 0; Ldfld right; CallExtern String::Concat(String, String); Ret 1
        .class Quiet Nothing 0; .virtual 4 Nothing)" +
                             Nothing;
    // Leaves a new Pair of "a" and "b" on the stack; the constructor gets the object as argument 0
    // and the texts as 1 and 2.
    const std::string made = "Ldstr \"a\"; Ldstr \"b\"; Newanon Pair;";
    // Callvirt names the method, Callvirtvirt a slot; the 1 behind each counts the object itself
    // as the only argument. In the second body one slot number leads to Nothing for Quiet and to
    // Join for Pair. A field's address can be written through, even into a struct, but the address
    // of a field within that struct is refused. Quiet through slot 4 alone fails, because Nothing
    // leaves no value for the Ret 1.
    ExpectOutcomes({
        {made + "Callvirt Join 1" + pair, "String ab"},
        {"Newanon Quiet; Callvirtvirt 4 1;" + made + "Callvirtvirt 4 1" + pair, "String ab"},
        {made + "Dup; Ldflda count; Ldc_I4 3; Stind_I4; Ldfld count" + pair, "Int32 3"},
        {made + "Dup; Ldflda spot; Ldc_I4 3; Stfld Smithy.Point::y; Ldfld spot; Ldfld Smithy.Point::y" + pair,
         "Int32 3"},
        {made + "Ldflda spot; Ldflda Smithy.Point::y" + pair,
         "NotSupported: *ref of compiler generated object field ref!"},
        {"Newanon Quiet; Callvirtvirt 4 1" + pair, "InvalidProgram: *does not fit its call"},
        {"Newanon Quiet; Ldfld left" + pair, "IndexOutOfRange: *"},
        {"Ldarg 0; Ldfld left" + pair, "InvalidCast: *Forge is no object of a patch"},
        {"Ldnull; Callvirt Join 1" + pair, "NullReference: (mi: 0, pc: 2) this is null"},
        {"Ldc_I4 0; Callvirtvirt 4 1" + pair, "InvalidProgram: *Integer for Callvirtvirt"},
    });
}

TEST(PatchClasses, CompiledCodeReachesTheirOverridesAndTheFinaliserRunsAtTheLastLink) {
    const Ref<Forge> forge = New<Forge>();
    // Slots 0 to 3 are the ones compiled code calls on an object: Equals, the finaliser,
    // GetHashCode and ToString. Hash negates what ObjectGetHashCode gives, so minus the instance
    // id proves that both the override and the inherited hash took part.
    Patch patch(R"(
        Ldarg 0; Newanon Token; Ret 1
        .method Plain; Newanon Plain; Ret 1
        .method Busy; Ldc_I4 5; Ldarg 0; Newanon Token; Pop; Ldc_I4 6; Add; Ret 1
        .class Plain Nothing 0
        .class Token Make 1; .field forge object; .virtual 0 Same; .virtual 1 End; .virtual 2 Hash; .virtual 3 Name
        .method Make; Ldarg 0; Ldarg 1; Stfld forge; Ret 0
        .method Same; Ldarg 0; Ldfld forge; Ldarg 1; Ceq; Ret 1
        .method End; Ldarg 0; Ldfld forge; Ldstr "ended"; CallExtern Smithy.Forge->Note(String); Ret 0
        .method Hash; Ldarg 0; CallExtern Sutrane.Core.AnonymousStorey->ObjectGetHashCode(); Neg; Ret 1
        .method Name; Ldstr "token"; Ret 1)" +
                Nothing);

    Ref<Object> token = patch.Run("Main", {forge}).AsObject();
    EXPECT_TRUE(token->Equals(forge));
    EXPECT_EQ(token->GetHashCode(), -token->GetInstanceId());
    EXPECT_EQ(token->ToString(), "token");
    // A class that fills none of these slots keeps the inherited behaviour: it equals itself and
    // nothing else.
    const Ref<Object> plain = patch.Run("Plain").AsObject();
    EXPECT_TRUE(plain->Equals(plain) && !plain->Equals(token));

    EXPECT_TRUE(forge->journal.IsEmpty());
    // This drops the last reference, so End runs within the assignment and the journal can be
    // checked at once. It also shows that the machine kept no reference after the call.
    token = nullptr;
    EXPECT_THAT(forge->journal, ElementsAre("ended"));
    // Here the last reference goes at the Pop in the middle of Busy, so End runs while 5 lies on
    // the stack. The 5 must survive it: 5 + 6 = 11.
    EXPECT_EQ(patch.Run("Busy", {forge}), Any(11));
    EXPECT_EQ(forge->journal.Count(), 2);

    // Without a forge, End calls Note on null. The error is expected in the log and does not reach
    // the caller of Run, since a finaliser has nobody to throw to.
    ExpectError("NullReferenceException");
    patch.Run("Main", {nullptr});
}

TEST(PatchCallbacks, AreMadeOfInterpretedAndOfCompiledMethods) {
    const std::string make = "; Newobj Callback<Int32(Int32)>(System.Object, System.IntPtr)";
    // Apply is called on the forge that the bodies load first, below the target and method of the
    // callback.
    const std::string apply = make + "; Ldc_I4 5; CallExtern Smithy.Forge->Apply(Callback<Int32(Int32)>, Int32)";
    // AddTo takes the object and a number, Negate just a number. With a target the callback passes
    // it as argument 0, and with a null target it passes none.
    const std::string bodies = R"(; Ret 1
        .class Adder Make 1; .field amount number; .virtual 4 AddTo
        .method Make; Ldarg 0; Ldarg 1; Stfld amount; Ret 0
        .method AddTo; Ldarg 0; Ldfld amount; Ldarg 1; Add; Ret 1
        .method Negate; Ldarg 0; Neg; Ret 1)";
    // The target and the method have to fit the callback together: 30 + 5 = 35 with an Adder, but
    // AddTo with a null target has one parameter too many, and number 99 is no method of the
    // patch. Ldvirtftn2 uses up one reference to find slot 4, which is why Dup comes before it.
    ExpectOutcomes({
        {"Ldarg 0; Ldnull; Ldc_I4 @Negate" + apply + bodies, "Int32 -5"},
        {"Ldarg 0; Ldc_I4 30; Newanon Adder; Ldc_I4 @AddTo" + apply + bodies, "Int32 35"},
        {"Ldarg 0; Ldc_I4 40; Newanon Adder; Dup; Ldvirtftn2 4" + apply + bodies, "Int32 45"},
        {"Ldarg 0; Ldnull; Ldftn Smithy.Forge::Twice(Int32)" + apply, "Int32 10"},
        {"Ldnull; Ldc_I4 @Negate" + make + "; Ldc_I4 2; CallExtern Callback<Int32(Int32)>->Invoke(Int32)" + bodies,
         "Int32 -2"},
        {"Ldnull; Ldc_I4 @AddTo" + make + bodies, "InvalidProgram: *no closure wrapper for Callback<Int32(Int32)>"},
        {"Ldnull; Ldc_I4 99" + make, "InvalidProgram: *no closure wrapper for Callback<Int32(Int32)>"},
        {"Ldarg 0; Ldftn Smithy.Forge->Crack()" + make, "ArgumentError: *"},
    });

    // The result is dropped: the call is made for its effect, before the patches below name this
    // callback type.
    TypeOf<Callback<int()>>();
    // Starts with the method so that either instruction can stand before it. Ldvirtftn looks up
    // the override in the object and gives 25; Ldftn takes the named method as it is and gives 10.
    const std::string price = " Smithy.Tool->Price(); Newobj Callback<Int32()>(System.Object, System.IntPtr);"
                              "CallExtern Callback<Int32()>->Invoke()";
    ExpectOutcomes({{"Newobj Smithy.Hammer(); Dup; Ldvirtftn" + price, "Int32 25"},
                    {"Newobj Smithy.Hammer(); Ldftn" + price, "Int32 10"}});
}

TEST(PatchCallbacks, CanBeAddedToAnEventAndRemovedAgainAndOutliveTheirPatch) {
    // Breaks off before the name of the list method, so that Listen and Stop build their callback
    // by the same code. Stop thus removes by equality, as its callback is a new object.
    const std::string handler = R"(Ldarg 0; Ldfld Smithy.Forge::Struck; Ldarg 0; Ldc_I4 @Hear
        Newobj Callback<Void(Int32)>(System.Object, System.IntPtr); CallExtern List<Callback<Void(Int32)>>->)";
    const Ref<Forge> forge = New<Forge>();
    // A handler from compiled code is in the list first, so the patch's own has to live beside it
    // and be told apart from it.
    forge->Struck.Add(nullptr, [](int) {});
    {
        Patch patch(
            ".method Listen;" + handler + "Add(Callback<Void(Int32)>); Ret 0;" + //
            ".method Stop;" + handler + "Remove(Callback<Void(Int32)>); Ret 1;" +
            ".method Hear; Ldarg 0; Dup; Ldfld Smithy.Forge::heat; Ldarg 1; Add; Stfld Smithy.Forge::heat; Ret 0");
        // Two are added and one is removed, so exactly one must be left: 3 struck once makes the
        // heat 3, and two handlers would make it 6.
        patch.Run("Listen", {forge});
        patch.Run("Listen", {forge});
        EXPECT_EQ(patch.Run("Stop", {forge}), Any(1));
    }
    // The first patch is out of scope and another one is loaded in its place, yet the handler must
    // still run its old code.
    Patch("").Load();
    forge->Struck(3);
    EXPECT_EQ(forge->heat, 3);
    // The handler has the forge as its target and lies in the forge's own list; clearing the list
    // ends that circle.
    forge->Struck.Clear();
}

TEST(PatchBridges, AnEnumeratorOfThePatchIsTheBodyOfATask) {
    // Each .implements line gives the methods for one interface in order: Step moves on, Forward
    // and Wait give the current value, Close disposes. Step returns the old value of left and then
    // stores one less, so left = 1 means one wait of half a second and a second step that ends the
    // task.
    Patch patch(R"(
        .replace Smithy.Forge::Cool(Int32); Ldarg 0; Ldarg 1; Newanon Cooling; Ret 1
        .method Start; Ldarg 0; Ldarg 0; Ldc_I4 0; Newanon Cooling; CallExtern Smithy.Forge->Run(Task); Ret 0

        .class Cooling Make 2; .field forge object; .field left number
        .implements System.Collections.Generic.IEnumerator`1[[System.Object]] Wait
        .implements System.Collections.IEnumerator Step Forward Nothing
        .implements System.IDisposable Close
        .method Make; Ldarg 0; Ldarg 1; Stfld forge; Ldarg 0; Ldarg 2; Stfld left; Ret 0
        .method Step
            Ldarg 0; Ldfld forge; Ldstr "step"; CallExtern Smithy.Forge->Note(String)
            Ldarg 0; Ldfld left; Ldarg 0; Dup; Ldfld left; Ldc_I4 1; Sub; Stfld left; Ret 1
        .method Wait; Ldloca w; Initobj Wait; Ldloca w; Ldc_R4 0.5; Stfld Wait::seconds; Ldloc w; Box Wait; Ret 1
        .method Forward; Ldarg 0
            CallExtern System.Collections.Generic.IEnumerator`1[[System.Object]]->get_Current(); Ret 1
        .method Close; Ldarg 0; Ldfld forge; Ldstr "closed"; CallExtern Smithy.Forge->Note(String); Ret 0)" +
                Nothing);
    // Cool is called below as a plain compiled method, so its replacement has to be loaded
    // beforehand; Run would otherwise do that.
    patch.Load();
    const Ref<Forge> forge = New<Forge>();

    const TaskHandle cooling = Tasks::Run(forge->Cool(1));
    StepFrames(5);
    EXPECT_TRUE(cooling.IsRunning());
    StepSeconds(0.5f);
    EXPECT_FALSE(cooling.IsRunning());
    // Two steps for left = 1: the first answers 1 and waits, the second answers 0 and ends.
    EXPECT_THAT(forge->journal, ElementsAre("step", "step"));

    forge->journal.Clear();
    // Start passes 0, so the task ends at its first step and writes a single "step". The
    // enumerator made next is never stepped, only disposed of, and adds "closed".
    patch.Run("Start", {forge});
    const Any bridge = patch.Run("Cool", {forge, 1});
    bridge.To<Sutrane::Core::IDisposable>()->Dispose();
    EXPECT_THAT(forge->journal, ElementsAre("step", "closed"));
    // Cooling does not list IEnumerable, and using it as one has to end in an error with a clear
    // text.
    EXPECT_EQ(OutcomeOf([&] { return bridge.To<Sutrane::Core::IEnumerable>()->GetEnumerator(); }),
              "NotImplemented: the patch's class does not implement this interface");
}
