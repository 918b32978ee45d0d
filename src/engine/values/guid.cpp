#include "engine/values/guid.h"

#include <openssl/rand.h>

#include <algorithm>

#include "engine/errors.h"

namespace engine {
namespace {

constexpr std::string_view Digits = "0123456789abcdef";
constexpr size_t Hyphens[] = {8, 13, 18, 23};

}  // namespace

Guid Guid::New() {
  Guid guid;
  if (RAND_bytes(guid.bytes.data(), guid.bytes.size()) != 1)
    throw InvalidOperation("The system gives no random bytes.");
  guid.bytes[6] = (guid.bytes[6] & 0x0F) | 0x40;  // version and variant bits of a random GUID
  guid.bytes[8] = (guid.bytes[8] & 0x3F) | 0x80;
  return guid;
}

std::optional<Guid> Guid::Parse(std::string_view text) {
  std::string digits(text);
  if (text.size() == 36)
    for (size_t i = std::size(Hyphens); i-- > 0;) {
      if (text[Hyphens[i]] != '-') return {};
      digits.erase(Hyphens[i], 1);
    }
  if (digits.size() != 32) return {};
  Guid guid;
  for (size_t i = 0; i < digits.size(); ++i) {
    const size_t value = Digits.find(std::tolower(static_cast<unsigned char>(digits[i])));
    if (value == std::string_view::npos) return {};
    guid.bytes[i / 2] = guid.bytes[i / 2] << 4 | value;
  }
  return guid;
}

std::string Guid::ToString() const {
  std::string text;
  for (const uint8_t byte : bytes) {
    if (std::ranges::find(Hyphens, text.size()) != std::end(Hyphens)) text += '-';
    text += Digits[byte >> 4];
    text += Digits[byte & 15];
  }
  return text;
}

}  // namespace engine
