#include "engine/net/url.h"

#include <charconv>

namespace engine {
namespace {

constexpr std::string_view kLettersAndDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
constexpr std::string_view kUnreserved = "-_.~";
constexpr std::string_view kAddress = "-_.~:/?#[]@!$&'()*+,;=%";  // and what gives it its structure

std::string Escape(std::string_view text, std::string_view kept) {
  constexpr std::string_view kDigits = "0123456789ABCDEF";
  std::string escaped;
  escaped.reserve(text.size());
  for (const char c : text) {
    if (kLettersAndDigits.find(c) != std::string_view::npos || kept.find(c) != std::string_view::npos) {
      escaped += c;
    } else {
      const auto byte = static_cast<unsigned char>(c);
      escaped += {'%', kDigits[byte >> 4], kDigits[byte & 15]};
    }
  }
  return escaped;
}

}  // namespace

std::string EscapeUrl(std::string_view value) { return Escape(value, kUnreserved); }

std::string UnescapeUrl(std::string_view value) {
  std::string text;
  for (std::size_t i = 0; i < value.size(); ++i) {
    const auto digits = value[i] == '%' ? value.substr(i + 1, 2) : std::string_view();
    unsigned char byte = 0;
    const auto end = digits.data() + digits.size();
    const bool isEscape = digits.size() == 2 && std::from_chars(digits.data(), end, byte, 16).ptr == end;
    text += isEscape ? static_cast<char>(byte) : value[i];
    if (isEscape) i += 2;
  }
  return text;
}

std::string EscapeAddress(std::string_view address) { return Escape(address, kAddress); }

}  // namespace engine
