// Reads the patterns of numbers, dates and time spans character by character; "\" and quotes mark literals.

#pragma once

#include <string_view>

namespace engine {

class PatternReader {
 public:
  explicit PatternReader(std::string_view pattern) : rest(pattern) {}

  // Moves to the next character; returns false at the end.
  bool Next() {
    while (!rest.empty()) {
      current = rest.front();
      rest.remove_prefix(1);
      if (quote ? current == quote : current == '"' || current == '\'') {
        quote = quote ? 0 : current;
        continue;
      }
      literal = quote != 0;
      if (current == '\\' && !literal && !rest.empty()) {
        current = rest.front();
        rest.remove_prefix(1);
        literal = true;
      }
      return true;
    }
    return false;
  }

  char Current() const { return current; }
  bool IsLiteral() const { return literal; }
  bool Is(char c) const { return current == c && !literal; }
  std::string_view Rest() const { return rest; }

  // Counts how often the current character repeats, and moves behind the repetition.
  int Run() {
    int length = 1;
    for (; !rest.empty() && rest.front() == current; rest.remove_prefix(1)) ++length;
    return length;
  }

 private:
  std::string_view rest;
  char current = 0;
  char quote = 0;
  bool literal = false;
};

}  // namespace engine
