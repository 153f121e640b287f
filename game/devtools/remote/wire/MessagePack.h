#pragma once

#include "engine/object/Any.h"

namespace Ostrel::Moxtor {

/// The base of the tool's own records: the only classes that a peer can have made by naming them.
class WireRecord : public Object {};

namespace Internal {

/// Values in MessagePack, as the desktop wants them: integers in their shortest signed form, and a record as a map of
/// "_type" and its public members.
class MessagePack {
public:
    static Bytes Write(const Any& value);

    /// Entries that a record does not know are skipped; nil is none. Throws `FormatError` for damaged bytes, for a
    /// value that does not fit the type, and for more nesting or more values than any message needs.
    static Any Read(std::string_view bytes, const TypeInfo& type);
};

/// A number as one of an integer type or an enum. Throws `FormatError` for anything else, and if it does not fit.
Any ToInteger(const Any& number, const TypeInfo& type);

std::string ToBigEndian(uint64_t number, int size);
uint64_t FromBigEndian(std::string_view bytes);

} // namespace Internal

} // namespace Ostrel::Moxtor
