#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

/// AES-256 in CBC mode with PKCS7 padding. A key that has not 32 bytes, or a vector that has not 16, throws
/// `ArgumentError`.
class Aes {
public:
    static Bytes Encrypt(const Bytes& plain, const Bytes& key, const Bytes& vector);

    /// Throws `FormatError` for a wrong length and for wrong padding, which is what a wrong key nearly always gives.
    static Bytes Decrypt(const Bytes& encrypted, const Bytes& key, const Bytes& vector);
};

/// The standard alphabet, padded, in one line.
class Base64 {
public:
    static String Encode(const Bytes& bytes);

    /// Forgives white space around the text, as at the end of a file. For anything else, and for none, it throws
    /// `FormatError`.
    static Bytes Decode(const String& text);
};

/// 32 lowercase hexadecimal digits.
String Md5Hex(const Bytes& bytes);

/// From the system's source of secrets; the game's seed has no say in them.
Bytes SecureRandomBytes(int count);
