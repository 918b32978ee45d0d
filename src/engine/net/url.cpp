#include "engine/net/url.h"

#include <charconv>

namespace engine {
namespace {

constexpr std::string_view kLettersAndDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
constexpr std::string_view kUnreserved = "-_.~";
constexpr std::string_view kAddress = "-_.~:/?#[]@!$&'()*+,;=%";  // plus the separators of a URL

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

SplitAddress::SplitAddress(std::string_view address) : rest(address) {
  constexpr std::string_view kMark = "://";
  const auto mark = address.find(kMark);
  if (mark == std::string_view::npos) return;
  scheme = address.substr(0, mark);
  rest = address.substr(mark + kMark.size());
}

bool IsLoopback(std::string_view address) {
  const auto rest = SplitAddress(address).rest;
  const auto server = rest.substr(0, rest.find_first_of("/?#"));
  if (server.find('@') != std::string_view::npos) return false;  // the part before "@" is a user name, not the host
  const auto host = server.substr(0, server.find(':', server.find(']') + 1));
  const bool isNumber = host.find_first_not_of("0123456789.") == std::string_view::npos;
  return host == "localhost" || host == "[::1]" || (isNumber && host.starts_with("127."));
}

}  // namespace engine
