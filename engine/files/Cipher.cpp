/*
 * Encrypts with AES, converts bytes to Base64 and back, hashes to MD5 text and draws random bytes,
 * by calls to OpenSSL. Both AES methods end in one helper, which checks the key and the vector and
 * then runs the library's init, update and final steps in that order. Base64 text is checked as a
 * whole before the library decodes it, so that the padding can be cut off the result by its count.
 * No call leaves state here for the next.
 */
#include "engine/files/Cipher.h"

#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/md5.h>
#include <openssl/rand.h>

#include "engine/object/Error.h"

namespace {

constexpr int KeySize = 32;
constexpr int BlockSize = 16;

// The order matters: cast to int, these are the library's flag, 0 to decrypt and 1 to encrypt.
enum class Direction { Decrypt, Encrypt };

Bytes RunAes(Direction direction, const Bytes& input, const Bytes& key, const Bytes& vector) {
    // The library gets bare pointers and reads 32 and 16 bytes from them, whatever is there.
    if (key.Count() != KeySize || vector.Count() != BlockSize)
        throw ArgumentError(fmt::format("a key has {} bytes, and a vector {}", KeySize, BlockSize));

    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes, so the output can be one block longer than the input: 16 bytes
    // become 32.
    std::vector<uint8_t> output(input.View().size() + BlockSize);
    int length = 0;
    if (!cipher ||
        !EVP_CipherInit(cipher.get(), EVP_aes_256_cbc(), key.View().data(), vector.View().data(), int(direction)) ||
        !EVP_CipherUpdate(cipher.get(), output.data(), &length, input.View().data(), input.Count()))
        throw Error("the cipher cannot be set up");

    // The last step writes behind what the update wrote. With 20 plain bytes, the update gives 16
    // and this one 16 more; when decrypting, it checks the padding and leaves it out of the
    // length.
    int lastLength = 0;
    if (!EVP_CipherFinal(cipher.get(), output.data() + length, &lastLength)) {
        ERR_clear_error(); // a secure connection on this thread would take it for its own
        throw FormatError("the padding is wrong: the key is another, or the data is damaged");
    }
    return Bytes(output.begin(), output.begin() + length + lastLength);
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view WhiteSpace = " \t\r\n";
    // If there is nothing but white space, the search gives `npos`, which `min` turns into the
    // whole size. The search below then gives `npos` too, and adding 1 wraps it to 0: the result
    // is empty.
    text.remove_prefix(std::min(text.find_first_not_of(WhiteSpace), text.size()));
    return text.substr(0, text.find_last_not_of(WhiteSpace) + 1);
}

/// By a table: cipher text is as good as random, and a chain of comparisons would be mispredicted at every other digit.
bool IsBase64Digit(unsigned char c) {
    static constexpr auto Digits = [] {
        std::array<bool, 256> digits{};
        for (const char digit : std::string_view("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/"))
            digits[digit] = true;
        return digits;
    }();
    return Digits[c];
}

} // namespace

Bytes Aes::Encrypt(const Bytes& plain, const Bytes& key, const Bytes& vector) {
    return RunAes(Direction::Encrypt, plain, key, vector);
}

Bytes Aes::Decrypt(const Bytes& encrypted, const Bytes& key, const Bytes& vector) {
    // Padding adds at least one byte, so even an empty plain text gives a full block.
    if (encrypted.IsEmpty() || encrypted.Count() % BlockSize != 0)
        throw FormatError(fmt::format("{} bytes are no length of a cipher text", encrypted.Count()));
    return RunAes(Direction::Decrypt, encrypted, key, vector);
}

String Base64::Encode(const Bytes& bytes) {
    // Each group of three bytes, the last one perhaps not full, takes four digits: 4 bytes give (4
    // + 2) / 3 * 4 = 8. The library also writes a zero behind them, which falls on the string's
    // own terminator.
    std::string text((bytes.View().size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), bytes.View().data(), bytes.Count());
    return text;
}

Bytes Base64::Decode(const String& text) {
    const std::string_view line = Trim(text);
    // Only "=" at the end counts as padding. One further left stays among the digits and is
    // refused there.
    const std::string_view digits = line.substr(0, line.find_last_not_of('=') + 1);
    const size_t padding = line.size() - digits.size();
    if (text.IsNone() || line.size() % 4 != 0 || padding > 2 || !std::ranges::all_of(digits, IsBase64Digit))
        throw FormatError("the text is not Base64");

    std::vector<uint8_t> bytes(line.size() / 4 * 3);
    EVP_DecodeBlock(bytes.data(), reinterpret_cast<const uint8_t*>(line.data()), static_cast<int>(line.size()));
    // The library decodes "=" as zero bits and counts them in: "QQ==" gives three bytes, of which
    // the last two go.
    return Bytes(bytes.begin(), bytes.end() - padding);
}

String Md5Hex(const Bytes& bytes) {
    std::array<uint8_t, MD5_DIGEST_LENGTH> digest;
    if (!EVP_Digest(bytes.View().data(), bytes.View().size(), digest.data(), nullptr, EVP_md5(), nullptr))
        throw Error("this system has no MD5");
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

Bytes SecureRandomBytes(int count) {
    const Bytes bytes = Bytes::Filled(count);
    if (RAND_bytes(bytes.View().data(), bytes.Count()) != 1) throw Error("the system gives no random bytes");
    return bytes;
}
