// Case-insensitive comparison of ASCII names, such as HTTP headers and assets in a bundle.

#pragma once

#include <algorithm>
#include <string_view>

namespace engine {

constexpr char LowerAscii(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; }

// A comparator for maps that allows look-ups with any string type.
struct IgnoreCase {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const {
    return std::ranges::lexicographical_compare(a, b, {}, LowerAscii, LowerAscii);
  }
};

}  // namespace engine
