/*
 * Pins AES output to known cipher texts and checks how the two built-in keys relate. Calls without
 * a key argument use one key and the _Key2 pair another, and each pair refuses the other's text.
 * Bad input fails by kind: FormatError for cipher text that cannot be opened, ArgumentError for
 * null.
 */
#include "game/core/Encrypt.h"

TEST(Encrypt, WritesWhatOtherToolsWrite) {
    // From: openssl enc -aes-256-cbc -iv 0 -base64 -K <the key's bytes>
    const String key = "0123456789abcdefghijklmnopqrstuv";
    // Padding adds bytes even when none seem needed: the empty text gives one block of 16 bytes,
    // and sixteen letters give two.
    const std::pair<String, String> cases[] = {
        {"", "zKGJcn0+JLNUCgiokKlCUw=="},
        {"sixteen letters.", "A6rbfkYu78Qb98N31mURAl6j/1nzFd2xvinm7u0dLpM="},
        {"1,灯笼", "ntGu0bYCD89tl/Z6pwywhw=="},
    };
    for (const auto& [plain, encrypted] : cases) {
        EXPECT_EQ(Encrypt::AESEncrypt256(plain, key), encrypted);
        EXPECT_EQ(Encrypt::AESDecrypt256(encrypted, key), plain);
    }
}

TEST(Encrypt, EachKeyOpensOnlyItsOwn) {
    const String data = Encrypt::AESEncrypt256("a table");
    const String log = Encrypt::AESEncrypt256_Key2("a log");
    EXPECT_EQ(Encrypt::AESDecrypt256(data), "a table");
    EXPECT_EQ(Encrypt::AESDecrypt256_Key2(log), "a log");
    EXPECT_THROW(Encrypt::AESDecrypt256(log), FormatError);
    EXPECT_THROW(Encrypt::AESDecrypt256_Key2(data), FormatError);
}

TEST(Encrypt, RefusesWhatIsNoCipherText) {
    EXPECT_THROW(Encrypt::AESDecrypt256("not Base64!"), FormatError);
    // Valid Base64, but its three bytes are less than one AES block.
    EXPECT_THROW(Encrypt::AESDecrypt256("AAAA"), FormatError);
    EXPECT_THROW(Encrypt::AESDecrypt256(nullptr), ArgumentError);
    EXPECT_THROW(Encrypt::AESEncrypt256(nullptr), ArgumentError);
}
