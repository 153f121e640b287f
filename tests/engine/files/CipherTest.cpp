/*
 * Tests encryption, Base64, MD5 and secure random bytes against published values and faulty input.
 * The fixture holds a 32-byte key, a 16-byte vector and two blocks of text. Data that cannot be
 * decoded must give FormatError, while a key or vector of the wrong length gives ArgumentError.
 */
#include "engine/files/Cipher.h"

#include <gmock/gmock.h>

#include "engine/math/Random.h"
#include "engine/object/Error.h"

namespace {

Bytes FromHex(const std::string& digits) {
    Bytes bytes;
    // Two digits make one byte: 6bc1 becomes 107, 193.
    for (size_t at = 0; at < digits.size(); at += 2) bytes.Add(std::stoi(digits.substr(at, 2), nullptr, 16));
    return bytes;
}

/// The first two blocks of NIST SP 800-38A, F.2.5.
class Cipher : public testing::Test {
protected:
    Bytes key = FromHex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
    Bytes vector = FromHex("000102030405060708090a0b0c0d0e0f");
    Bytes plain = FromHex("6bc1bee22e409f96e93d7e117393172aae2d8a571e03ac9c9eb76fac45af8e51");
    Bytes blocks = FromHex("f58c4c04d6e5f1ba779eabfb5f7bfbd69cfc4e967edb808d679f777bc6702c7d");
};

} // namespace

TEST_F(Cipher, MatchesThePublishedBlocksAndPadsEveryLength) {
    // Only the start is compared, since 32 bytes of text get a third block, made of padding.
    EXPECT_TRUE(AsText(Aes::Encrypt(plain, key, vector)).starts_with(AsText(blocks)));
    for (const int length : {0, 1, 15, 16, 17, 32}) {
        const std::string_view text = AsText(plain).substr(0, length);
        const Bytes encrypted = Aes::Encrypt(ToBytes(text), key, vector);
        // Padding is added even to full blocks: 15 gives 16, while 16 and 17 both give 32.
        EXPECT_EQ(encrypted.Count(), length / 16 * 16 + 16);
        EXPECT_EQ(AsText(Aes::Decrypt(encrypted, key, vector)), text);
    }
}

TEST_F(Cipher, RefusesWrongLengthsPaddingAndKeys) {
    // The last case decrypts to the plain text, whose final byte, 0x51 or 81, cannot be a padding
    // length of 1 to 16.
    for (const Bytes& encrypted : {Bytes(), Bytes::Filled(17), blocks})
        EXPECT_THROW(Aes::Decrypt(encrypted, key, vector), FormatError);
    // Only the padding betrays a wrong key, and about one in 256 would pass by chance; fixed
    // inputs keep the outcome the same on every run.
    EXPECT_THROW(Aes::Decrypt(Aes::Encrypt(plain, key, vector), Bytes::Filled(32), vector), FormatError);
    EXPECT_THROW(Aes::Encrypt(plain, Bytes::Filled(16), vector), ArgumentError);
    EXPECT_THROW(Aes::Encrypt(plain, key, nullptr), ArgumentError);
}

TEST(Base64, MatchesRfc4648AndRefusesAllElse) {
    const std::pair<const char*, const char*> cases[] = {{"", ""},        {"f", "Zg=="},          {"fo", "Zm8="},
                                                         {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}, {"\xFB\xFF", "+/8="}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(Base64::Encode(ToBytes(bytes)), text);
        EXPECT_EQ(AsText(Base64::Decode(text)), bytes);
    }
    EXPECT_EQ(AsText(Base64::Decode("Zg==\r\n")), "f");
    // Null is refused although empty text is valid; -_8= is +/8= written in the URL alphabet.
    for (const String& text :
         List<String>{nullptr, "Zg", "Zg=", "Z===", "====", "Zg==Zg==", "Zm9v\nYmE", "-_8=", "Zé="})
        EXPECT_THROW(Base64::Decode(text), FormatError) << text;
}

TEST(Md5, MatchesRfc1321) {
    EXPECT_EQ(Md5Hex({}), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Md5Hex(ToBytes("a")), "0cc175b9c0f1b6a831c399e269772661");
    EXPECT_EQ(Md5Hex(ToBytes("message digest")), "f96b697d7cb7938d525a2f31aaf161d0");
}

TEST(SecureRandomBytes, DoNotFollowTheSeed) {
    Random::Seed(1);
    const Bytes first = SecureRandomBytes(16);
    Random::Seed(1);
    // Equal seeds would give equal bytes if these were drawn from Random.
    EXPECT_NE(AsText(SecureRandomBytes(16)), AsText(first));
    EXPECT_EQ(first.Count(), 16);
}
