// Parses numbers strictly.

#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace engine {

// Returns a number if the whole text is one; none for "", "12 ", "+5" and values that don't fit the type. Integers may
// have another base: ParseNumber<uint64_t>("65A0AB30", 16).
template <class T, class... Base>
std::optional<T> ParseNumber(std::string_view text, Base... base) {
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base...);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

}  // namespace engine
