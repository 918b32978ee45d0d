/*
 * Encrypts and decrypts with AES in CBC mode through OpenSSL, where the key's length selects the
 * variant. Encrypt() pads the data to whole blocks before Transform(), and Decrypt() removes the
 * padding after it. The padding is handled here because OpenSSL's own has no random filling.
 * Unsuitable input and failures end in a CipherError.
 */
#include "app/bytes/encryption.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

namespace app {
namespace {

constexpr size_t BlockSize = 16;

const EVP_CIPHER* CipherFor(std::string_view key) {
  switch (key.size()) {
    case 16:
      return EVP_aes_128_cbc();
    case 24:
      return EVP_aes_192_cbc();
    case 32:
      return EVP_aes_256_cbc();
    default:
      throw CipherError("The key must have 16, 24 or 32 bytes, not " + std::to_string(key.size()) + ".");
  }
}

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

// Encrypts or decrypts whole blocks.
std::string Transform(std::string_view blocks, std::string_view iv, std::string_view key, bool encrypts) {
  const EVP_CIPHER* cipher = CipherFor(key);
  // OpenSSL gets only a pointer and reads 16 bytes from it, so a shorter vector must be stopped
  // here.
  if (iv.size() != BlockSize) throw CipherError("The initialisation vector must have 16 bytes.");
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                EVP_CIPHER_CTX_free);
  std::string result(blocks.size(), '\0');
  int written = 0;
  // With OpenSSL's padding off, whole blocks come out completely in one update and no final call
  // is needed. With it on, decryption would hold back the last block.
  const bool done = context && EVP_CipherInit_ex(context.get(), cipher, nullptr, Bytes(key), Bytes(iv), encrypts) &&
                    EVP_CIPHER_CTX_set_padding(context.get(), 0) &&
                    EVP_CipherUpdate(context.get(), reinterpret_cast<unsigned char*>(result.data()), &written,
                                     Bytes(blocks), static_cast<int>(blocks.size()));
  if (!done || written != static_cast<int>(blocks.size())) throw CipherError("The cipher failed.");
  return result;
}

}  // namespace

std::string Encrypt(std::string_view src, std::string_view iv, std::string_view key, Padding padding) {
  // The last byte of the padding is its length.
  const size_t count = BlockSize - src.size() % BlockSize;
  std::string filling(count, static_cast<char>(count));
  // Random bytes replace all but the last one, which must remain the length.
  if (padding == Padding::Random &&
      RAND_bytes(reinterpret_cast<unsigned char*>(filling.data()), static_cast<int>(count - 1)) != 1) {
    throw CipherError("The system gives no random bytes.");
  }
  return Transform(std::string(src) + filling, iv, key, true);
}

std::string Decrypt(std::string_view src, std::string_view iv, std::string_view key) {
  // The check for empty data also ensures that back() below has a byte to read.
  if (src.empty() || src.size() % BlockSize) throw CipherError("The data doesn't consist of whole blocks.");
  const std::string plain = Transform(src, iv, key, false);
  const size_t padding = static_cast<unsigned char>(plain.back());
  // Only the length is checked, since the other padding bytes may be random.
  if (padding < 1 || padding > BlockSize) throw CipherError("The data is damaged, or the key is another one.");
  return plain.substr(0, plain.size() - padding);
}

}  // namespace app
