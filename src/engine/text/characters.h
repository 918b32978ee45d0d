// Reads Unicode characters from UTF-8 text.

#pragma once

#include <string>
#include <string_view>

namespace engine {

// Returns the character at `at`, and moves `at` behind it. Invalid bytes are read as U+FFFD.
char32_t NextCharacter(std::string_view text, size_t& at);
size_t CountCharacters(std::string_view text);
// Returns at most the first `count` characters.
std::string_view FirstCharacters(std::string_view text, size_t count);
void AppendCharacter(std::string& text, char32_t character);
// True for combining characters, such as accents and the voice marks of kana.
bool IsMark(char32_t character);
inline bool IsControl(char32_t character) { return character < U' ' || (character >= 0x7f && character < 0xa0); }

}  // namespace engine
