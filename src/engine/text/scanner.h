// Reads numbers and separators from a short text.

#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace engine {

class Scanner {
 public:
  explicit Scanner(std::string_view text) : rest(text) {}

  bool AtEnd() const { return rest.empty(); }
  std::string_view Rest() const { return rest; }

  bool Accept(char c) {
    if (!rest.starts_with(c)) return false;
    rest.remove_prefix(1);
    return true;
  }
  void SkipSpaces() { rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size())); }

  // Reads digits only; the caller handles a sign.
  std::optional<int> Number() {
    int number = 0;
    if (rest.starts_with('-')) return {};
    const auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
    if (error != std::errc()) return {};
    rest.remove_prefix(end - rest.data());
    return number;
  }

 private:
  std::string_view rest;
};

}  // namespace engine
