// The cipher of the files that the client keeps on the device: AES in blocks that build on each other.

#pragma once

#include <string>
#include <string_view>

#include "engine/errors.h"

namespace app {

struct CipherError : engine::Error {
  using Error::Error;
};

// What fills the last block. Both can be read by Decrypt.
enum class Padding {
  Random,  // equal inputs give different outputs
  Pkcs7,   // what servers expect
};

// `iv` has 16 bytes, `key` 16, 24 or 32; anything else is a CipherError.
std::string Encrypt(std::string_view src, std::string_view iv, std::string_view key, Padding padding = Padding::Random);
// CipherError when `src` was damaged or belongs to another key, as far as that can be seen.
std::string Decrypt(std::string_view src, std::string_view iv, std::string_view key);

}  // namespace app
