#pragma once

#include "engine/object/String.h"

/// The cipher of the data files: AES-256 in CBC mode from a zero vector, written as Base64. Any thread may call.
/// A text that is none throws `ArgumentError`; one that does not decrypt, `FormatError`.
class Encrypt {
public:
    /// For what is made outside the client: tables and content lists.
    struct Key {
        static String Get();
    };

    /// For the log files, which later runs read back.
    struct Key2 {
        static String Get();
    };

    static String AESEncrypt256(const String& Input, const String& key);
    static String AESDecrypt256(const String& Input, const String& key);

    static String AESEncrypt256(const String& Input);
    static String AESDecrypt256(const String& Input);

    static String AESEncrypt256_Key2(const String& Input);
    static String AESDecrypt256_Key2(const String& Input);
};
