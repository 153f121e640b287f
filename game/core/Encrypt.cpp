/*
 * The shorter forms only pick a key; the two functions that take one do the work, from text
 * through bytes and cipher to Base64, and back in reverse order.
 */
#include "game/core/Encrypt.h"

#include "engine/files/Cipher.h"
#include "engine/object/Error.h"
#include "game/core/Settings.h"

namespace {

// CBC needs a starting vector of one AES block, 16 bytes. Both directions must use the same one,
// or the first block decrypts wrongly.
Bytes ZeroVector() {
    return Bytes::Filled(16);
}

void RefuseNone(const String& input) {
    if (input.IsNone()) throw ArgumentError("the cipher was given no text");
}

} // namespace

String Encrypt::Key::Get() {
    return Settings::DataKey();
}

String Encrypt::Key2::Get() {
    return Settings::LogKey();
}

String Encrypt::AESEncrypt256(const String& Input, const String& key) {
    RefuseNone(Input);
    return Base64::Encode(Aes::Encrypt(ToBytes(Input), ToBytes(key), ZeroVector()));
}

String Encrypt::AESDecrypt256(const String& Input, const String& key) {
    RefuseNone(Input);
    return DecodeText(AsText(Aes::Decrypt(Base64::Decode(Input), ToBytes(key), ZeroVector())));
}

String Encrypt::AESEncrypt256(const String& Input) {
    return AESEncrypt256(Input, Key::Get());
}

String Encrypt::AESDecrypt256(const String& Input) {
    return AESDecrypt256(Input, Key::Get());
}

String Encrypt::AESEncrypt256_Key2(const String& Input) {
    return AESEncrypt256(Input, Key2::Get());
}

String Encrypt::AESDecrypt256_Key2(const String& Input) {
    return AESDecrypt256(Input, Key2::Get());
}
