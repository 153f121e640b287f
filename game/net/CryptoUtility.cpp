/*
 * Encryption goes from text through AES to Base64, and decryption undoes these steps in reverse
 * with the same key and vector.
 */
#include "game/net/CryptoUtility.h"

#include "engine/files/Cipher.h"

String CryptoUtility::Encrypt(const String& plaintext, const String& key, const Bytes& iv) {
    return Base64::Encode(Aes::Encrypt(ToBytes(plaintext), ToBytes(key), iv));
}

String CryptoUtility::Decrypt(const String& encrypted, const String& key, const Bytes& iv) {
    return DecodeText(AsText(Aes::Decrypt(Base64::Decode(encrypted), ToBytes(key), iv)));
}
