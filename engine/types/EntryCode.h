#pragma once

// The only code that knows the machine. The compiler leaves five bytes of nothing at the entry of each of the game's
// methods and eight before it; a device that forbids writing to code needs another way here, and nowhere else.

namespace Internal {

/// What the eight bytes before a diverted method point to.
struct EntryRecord {
    void* entry; // a function of the method's signature; the stub reads it, so it stays first
};

/// From now on calls of the method arrive at the record's entry; a null record gives the method back its own.
/// Throws when the bytes at the method are not the compiler's, or cannot be written.
void RedirectEntry(void* method, const EntryRecord* record);

/// The record of the method whose call has just arrived on this thread.
const EntryRecord& ArrivingRecord();

/// The method's compiled body, callable whether the entry is redirected or not.
void* BodyBehindEntry(void* method);

} // namespace Internal
