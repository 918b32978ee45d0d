// AES in CBC mode, for files that the client keeps on the device.

#pragma once

#include <string>
#include <string_view>

#include "engine/errors.h"

namespace app {

struct CipherError : engine::Error {
  using Error::Error;
};

// The bytes that fill up the last block. Decrypt accepts both.
enum class Padding {
  Random,  // equal inputs have different outputs
  Pkcs7,   // for data that servers read
};

// `iv` has 16 bytes, `key` 16, 24 or 32; other lengths throw CipherError.
std::string Encrypt(std::string_view src, std::string_view iv, std::string_view key, Padding padding = Padding::Random);
// Throws CipherError for damaged data or a wrong key, as far as the padding reveals it.
std::string Decrypt(std::string_view src, std::string_view iv, std::string_view key);

}  // namespace app
