// Texts are bytes in UTF-8; these see characters in them.

#pragma once

#include <string>
#include <string_view>

namespace engine {

// The character that begins at `at`, which moves behind it. Broken bytes read as U+FFFD.
char32_t NextCharacter(std::string_view text, size_t& at);
size_t CountCharacters(std::string_view text);
// The first `count` characters, or all.
std::string_view FirstCharacters(std::string_view text, size_t count);
void AppendCharacter(std::string& text, char32_t character);
// Whether it belongs to the character before it, as accents and the voice marks of kana do.
bool IsMark(char32_t character);
inline bool IsControl(char32_t character) { return character < U' ' || (character >= 0x7f && character < 0xa0); }

}  // namespace engine
