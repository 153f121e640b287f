#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

/// The cipher of the game server's bodies: AES-256-CBC, as Base64. The key's bytes are the 32 characters of its text
/// themselves, not what they spell as hexadecimal digits.
class CryptoUtility {
public:
    static String Encrypt(const String& plaintext, const String& key, const Bytes& iv);

    /// Throws `FormatError` for a text that is no Base64 or does not decipher.
    static String Decrypt(const String& encrypted, const String& key, const Bytes& iv);
};
