#pragma once

#include "engine/object/Any.h"

/// CRC-16/MODBUS.
class Crc16 : public Object {
public:
    uint16_t ComputeCrc(const Bytes& data) const;
};

/// The CRC-32 of zip files.
class Crc32 : public Object {
public:
    static constexpr uint32_t s_generator = 0xEDB88320;

    uint32_t Get(const Bytes& stream) const;

    /// Throws `ArgumentError`, with the reason inside, for a value that is no byte.
    uint32_t Get(const List<Any>& stream) const;
};
