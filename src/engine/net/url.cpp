#include "engine/net/url.h"

namespace engine {
namespace {

constexpr std::string_view kLettersAndDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
constexpr std::string_view kUnreserved = "-_.~";
constexpr std::string_view kStructure = ":/?#[]@!$&'()*+,;=%";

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

std::string EscapeAddress(std::string_view address) {
  static const std::string kept = std::string(kUnreserved) + std::string(kStructure);
  return Escape(address, kept);
}

}  // namespace engine
