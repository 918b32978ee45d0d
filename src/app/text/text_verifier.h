// Checks texts that players write for others: names, comments, messages.

#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace app {

// Finds forbidden words in any spelling: capitals, full width, hiragana or katakana.
class TextVerifierWithNgWords {
 public:
  // Uses the words in the resource "ngwords", one a line.
  static const TextVerifierWithNgWords& Instance();
  explicit TextVerifierWithNgWords(const std::vector<std::string>& words);

  // False if the text contains a forbidden word, even as a part of another word.
  bool IsValidText(std::string_view text) const;
  // Replaces each character of a forbidden word by "*".
  std::string ReplaceNgText(std::string_view text) const;

 private:
  std::vector<std::u16string> ngWords;  // normalised, the longest first
};

// Finds characters that the game's fonts lack, such as emoji: all above U+FFFF.
class TextVerifierWithCanNotUse {
 public:
  static bool IsValidText(std::string_view text);
  // Names are inserted into other texts, so they mustn't contain markup or control characters. There must be something
  // to see in them, too.
  static bool IsValidName(std::string_view name);
};

}  // namespace app
