/*
 * Checks AES encryption in CBC mode by round trips, a published test vector and input that must
 * throw, and CRC-16 by its check value.
 */
#include "app/bytes/encryption.h"

#include <gtest/gtest.h>

#include "app/bytes/crc16.h"

namespace app {
namespace {

const std::string Iv(16, 'i'), Key(32, 'k');

TEST(Encryption, SurvivesARoundTrip) {
  for (const size_t length : {0, 1, 15, 16, 17, 100'000}) {
    // These bytes look like a padding of 5 themselves, so decryption must remove no more than was
    // added.
    const std::string plain(length, '\x05');
    const std::string secret = Encrypt(plain, Iv, Key);
    // Padding adds 1 to 16 bytes: 15 bytes become 16, but 16 become 32.
    EXPECT_EQ(secret.size(), (length / 16 + 1) * 16);
    EXPECT_EQ(Decrypt(secret, Iv, Key), plain);
  }
  EXPECT_NE(Encrypt("same", Iv, Key), Encrypt("same", Iv, Key));
}

TEST(Encryption, MatchesTheAesTestVectors) {
  // The first block of the 128-bit CBC example in the standard's test vectors.
  const std::string key("\x2b\x7e\x15\x16\x28\xae\xd2\xa6\xab\xf7\x15\x88\x09\xcf\x4f\x3c", 16);
  const std::string iv("\x00\x01\x02\x03\x04\x05\x06\x07\x08\x09\x0a\x0b\x0c\x0d\x0e\x0f", 16);
  const std::string plain("\x6b\xc1\xbe\xe2\x2e\x40\x9f\x96\xe9\x3d\x7e\x11\x73\x93\x17\x2a", 16);
  const std::string secret("\x76\x49\xab\xac\x81\x19\xb2\x46\xce\xe9\x8e\x9b\x12\xe9\x19\x7d", 16);
  // The padding fills a second block, which the vector doesn't include.
  EXPECT_EQ(Encrypt(plain, iv, key).substr(0, 16), secret);
}

TEST(Encryption, InvalidInputThrows) {
  EXPECT_THROW(Encrypt("text", "short", Key), CipherError);
  EXPECT_THROW(Encrypt("text", Iv, "short"), CipherError);
  EXPECT_THROW(Decrypt("", Iv, Key), CipherError);
  EXPECT_THROW(Decrypt("no whole block", Iv, Key), CipherError);
  // A different initialization vector changes the first block only: here the padding length becomes 254.
  std::string otherIv = Iv;
  // "ab" is padded with 14 bytes of 0x0E, and 0x0E ^ 0xF0 is 0xFE, more than a block can hold.
  otherIv.back() ^= '\xF0';
  EXPECT_THROW(Decrypt(Encrypt("ab", Iv, Key), otherIv, Key), CipherError);
}

TEST(Crc16, CheckValue) { EXPECT_EQ(Crc16("123456789"), 0xBB3D); }

}  // namespace
}  // namespace app
