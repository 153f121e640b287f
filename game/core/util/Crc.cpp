/*
 * Computes two checksums with one table-driven loop over the bytes. The tables are built at
 * compile time from a polynomial, and the word type sets the width of the register. Both sums
 * start from all ones, but only the 32-bit one is inverted at the end.
 */
#include "game/core/util/Crc.h"

#include <array>

namespace {

/// What each byte does to the register, for a polynomial whose bits are reflected.
template <class Word>
constexpr std::array<Word, 256> TableOf(Word polynomial) {
    std::array<Word, 256> table{};
    for (size_t byte = 0; byte < table.size(); ++byte) {
        auto entry = static_cast<Word>(byte);
        for (int bit = 0; bit < 8; ++bit) entry = entry & 1 ? (entry >> 1) ^ polynomial : entry >> 1;
        table[byte] = entry;
    }
    return table;
}

constexpr auto CrcTable = TableOf<uint16_t>(0xA001);
constexpr auto m_checksumTable = TableOf(Crc32::s_generator);

template <class Word>
Word Run(const std::array<Word, 256>& table, const Bytes& data) {
    Word crc = std::numeric_limits<Word>::max();
    // One zero byte in 16 bits: 0xFFFF picks entry 0xFF, which is 0x4040, and 0x00FF ^ 0x4040
    // gives 0x40BF.
    for (const uint8_t byte : data.View()) crc = (crc >> 8) ^ table[(crc ^ byte) & 0xFF];
    return crc;
}

uint8_t ToByte(const Any& value) {
    const double number = value.To<double>();
    // Written as a negation so that NaN is refused too. Fractions are cut off: 12.7 becomes 12.
    if (!(number >= 0 && number <= 255)) throw InvalidCast(value.ToString() + " does not fit into a byte");
    return static_cast<uint8_t>(number);
}

} // namespace

uint16_t Crc16::ComputeCrc(const Bytes& data) const {
    return Run(CrcTable, data);
}

uint32_t Crc32::Get(const Bytes& stream) const {
    return ~Run(m_checksumTable, stream);
}

uint32_t Crc32::Get(const List<Any>& stream) const {
    const Bytes bytes;
    try {
        for (const Any& value : stream) bytes.Add(ToByte(value));
    } catch (const InvalidCast&) {
        throw ArgumentError("Could not read the stream out as bytes.", std::current_exception());
    }
    return Get(bytes);
}
