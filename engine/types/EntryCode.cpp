#include "engine/types/EntryCode.h"

#include <sys/mman.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstring>

#include "engine/object/Error.h"

#ifndef __x86_64__
#error "Replacing methods is written for x86-64; this file is the place for another machine."
#endif

extern "C" {
[[gnu::visibility("hidden")]] void DivertedEntryStub();
[[gnu::visibility("hidden"), gnu::used]] thread_local const Internal::EntryRecord* arrivingRecord = nullptr;
}

// Reached by the call written over a method's entry. It takes that call's return address off the stack, so the entry
// that it jumps to returns, or throws, straight to the method's caller. r10 and r11 carry no arguments.
asm(R"(
    .pushsection .text
    .globl DivertedEntryStub
    .type DivertedEntryStub, @function
DivertedEntryStub:
    popq %r11
    movq -13(%r11), %r10
    movq %r10, %fs:arrivingRecord@tpoff
    jmpq *(%r10)
    .size DivertedEntryStub, . - DivertedEntryStub
    .popsection
)");

namespace {

using Instruction = std::array<uint8_t, 5>;

constexpr Instruction Nothing = {0x0F, 0x1F, 0x44, 0x00, 0x08};

Instruction CallToStub(const uint8_t* from) {
    const auto distance = static_cast<int32_t>(reinterpret_cast<const uint8_t*>(&DivertedEntryStub) - (from + 5));
    Instruction call = {0xE8};
    std::memcpy(&call[1], &distance, sizeof distance);
    return call;
}

/// Opens the code around an entry for writing, while other threads go on running it.
class WritableCode {
public:
    explicit WritableCode(uint8_t* entry) {
        const auto pageSize = static_cast<uintptr_t>(sysconf(_SC_PAGESIZE));
        _start = reinterpret_cast<uint8_t*>(reinterpret_cast<uintptr_t>(entry - 8) & ~(pageSize - 1));
        _length = entry + 8 - _start;
        if (mprotect(_start, _length, PROT_READ | PROT_WRITE | PROT_EXEC) != 0)
            throw Error(fmt::format("the program's code cannot be written: {}", std::strerror(errno)));
    }
    WritableCode(const WritableCode&) = delete;
    ~WritableCode() { mprotect(_start, _length, PROT_READ | PROT_EXEC); }

private:
    uint8_t* _start;
    size_t _length;
};

} // namespace

void Internal::RedirectEntry(void* method, const EntryRecord* record) {
    auto* entry = static_cast<uint8_t*>(method);
    Instruction present;
    std::memcpy(&present, entry, sizeof present);
    if (reinterpret_cast<uintptr_t>(entry) % 8 != 0 || (present != Nothing && present != CallToStub(entry)))
        throw Error("the method was compiled without room at its entry");

    // Both writes are single aligned words, so a thread that enters meanwhile sees the old or the new, never a mix.
    // The record is left standing on removal for a call that is already on its way into the stub.
    const WritableCode writable(entry);
    auto* words = reinterpret_cast<uint64_t*>(entry);
    if (record) __atomic_store_n(words - 1, reinterpret_cast<uint64_t>(record), __ATOMIC_SEQ_CST);
    uint64_t word = *words;
    const Instruction wanted = record ? CallToStub(entry) : Nothing;
    std::memcpy(&word, &wanted, sizeof wanted);
    __atomic_store_n(words, word, __ATOMIC_SEQ_CST);
}

const Internal::EntryRecord& Internal::ArrivingRecord() {
    return *arrivingRecord;
}

void* Internal::BodyBehindEntry(void* method) {
    return static_cast<uint8_t*>(method) + sizeof(Instruction);
}
