// Names that mean the same whatever their letters' case: reply headers, assets in a bundle. ASCII only.

#pragma once

#include <algorithm>
#include <string_view>

namespace engine {

constexpr char LowerAscii(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; }

// Orders the keys of a map; look-ups take any kind of string.
struct IgnoreCase {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const {
    return std::ranges::lexicographical_compare(a, b, {}, LowerAscii, LowerAscii);
  }
};

}  // namespace engine
