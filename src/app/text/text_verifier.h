// Tests what players write for others to read: names, comments, messages.

#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace app {

// Finds forbidden words however they are written: in capitals, in full width, in either kana.
class TextVerifierWithNgWords {
 public:
  // Knows the words of the resource "ngwords", one a line.
  static const TextVerifierWithNgWords& Instance();
  explicit TextVerifierWithNgWords(const std::vector<std::string>& words);

  // Whether none of the words occurs anywhere in the text, also within other words.
  bool IsValidText(std::string_view text) const;
  // The text with "*" for each character of a forbidden word.
  std::string ReplaceNgText(std::string_view text) const;

 private:
  std::vector<std::u16string> ngWords;  // in their normal form, the longest first
};

// Finds characters that the game can't show, such as emoji: all beyond the basic plane.
class TextVerifierWithCanNotUse {
 public:
  static bool IsValidText(std::string_view text);
  // Names stand within other texts, so they hold neither markup nor control characters.
  static bool IsValidName(std::string_view name);
};

}  // namespace app
