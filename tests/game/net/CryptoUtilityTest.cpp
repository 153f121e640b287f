/*
 * Checks the cipher in both directions against fixed texts, then the error type for input that
 * cannot be used.
 */
#include "game/net/CryptoUtility.h"

#include "engine/object/Error.h"

namespace {

const char* const Key = "00112233445566778899aabbccddeeff";

Bytes Zeros() {
    return Bytes::Filled(16);
}

} // namespace

// The cipher texts are those of Node's own cipher.
TEST(CryptoUtility, AgreesWithAnotherCipher) {
    // Sixteen characters are just the edge where a block would be full, and the third text has
    // characters of several bytes.
    for (const auto& [plain, encrypted] : {std::pair{"", "BgwhxxgtvBYAMyzkFuEzcw=="},
                                           {"0123456789abcdef", "OdwRSeCWzl58StFIuPFYQDNSy80LHDk3YSVSJfDehO0="},
                                           {R"({"name":"등불"})", "0ypHeKKIpP4z+itnRvywfLAThnIj1UMhgFEd7L1VzIY="}}) {
        EXPECT_EQ(CryptoUtility::Encrypt(plain, Key, Zeros()), encrypted);
        EXPECT_EQ(CryptoUtility::Decrypt(encrypted, Key, Zeros()), plain);
    }
    // Checked in this direction only, as the text comes back without the mark.
    EXPECT_EQ(CryptoUtility::Decrypt("rsh6T+qUpczJAqbkVx6FTg==", Key, Zeros()), "{}"); // behind a byte-order mark
}

TEST(CryptoUtility, RefusesWhatItCannotRead) {
    EXPECT_THROW(CryptoUtility::Decrypt("<html>", Key, Zeros()), FormatError);
    // The same text decrypts under Key above, so only the other key makes it fail.
    EXPECT_THROW(CryptoUtility::Decrypt("BgwhxxgtvBYAMyzkFuEzcw==", "ffeeddccbbaa99887766554433221100", Zeros()),
                 FormatError);
    EXPECT_THROW(CryptoUtility::Encrypt("{}", "short", Zeros()), ArgumentError);
}
