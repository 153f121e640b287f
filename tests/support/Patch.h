#pragma once

#include <map>

#include "engine/object/Any.h"
#include "game/hotpatch/PatchManager.h"

/// A patch, assembled from text. Statements end at a line's end or a ";", and "name:" before one is a label.
///
///     .method Twice [stack 16] [locals 0]       begins a body; the text before the first one is the body "Main"
///     .replace Shop::GetPrice(Int32, String&)   begins one, "GetPrice", that takes the place of this method
///     .catch FormatError from to handler        of the body before it; "*" catches all
///     .finally from to handler
///     .static count Int32 [Constructor]
///     .class Counter Constructor 1              with the number of the constructor's arguments
///     .field total number|object|Vector3        these three are of the class before them
///     .virtual 3 Describe
///     .implements System.IDisposable Close
///
///     Ldloc sum                                 locals, and the patch's own fields and classes, go by name
///     Ldfld Hero::level                         a field of the program
///     Ldc_I4 7 | Rarity::Rare | @Twice          a number, an enum member, the index of a body
///     Call Twice 1                              with the number of arguments; Callvirtvirt takes a slot for the name
///     CallExtern Strings::Trim(String)          "->" for "::" calls on a receiver; type arguments go in [ ]
///     Newobj Hero(String)
///     Switch first second
///     Br #-7                                    any operand as it stands
class Patch {
public:
    explicit Patch(std::string_view source);

    Bytes ToBytes() const;

    /// By way of its bytes.
    Patch& Load();

    /// Calls a body, after loading the patch if need be. A number comes back as an int, int64_t, float or double.
    Any Run(const std::string& method = "Main", const std::vector<Any>& arguments = {});

    const Ref<Sutrane::Core::Shared::PatchFile> file;

private:
    std::map<std::string, int> _methods;
    Ref<Sutrane::Core::Internal::VirtualMachine> _machine;
};
