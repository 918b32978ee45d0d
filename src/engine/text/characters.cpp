#include "engine/text/characters.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace engine {

char32_t NextCharacter(std::string_view text, size_t& at) {
  UChar32 character;
  U8_NEXT_OR_FFFD(text.data(), at, text.size(), character);
  return static_cast<char32_t>(character);
}

size_t CountCharacters(std::string_view text) {
  size_t count = 0;
  for (size_t at = 0; at < text.size(); ++count) NextCharacter(text, at);
  return count;
}

std::string_view FirstCharacters(std::string_view text, size_t count) {
  size_t end = 0;
  while (end < text.size() && count-- > 0) NextCharacter(text, end);
  return text.substr(0, end);
}

void AppendCharacter(std::string& text, char32_t character) {
  char bytes[U8_MAX_LENGTH];
  int32_t size = 0;
  U8_APPEND_UNSAFE(bytes, size, character);
  text.append(bytes, static_cast<size_t>(size));
}

bool IsMark(char32_t character) {
  constexpr char32_t kFirst = 0x300;
  if (character < kFirst) return false;
  const int kind = u_getIntPropertyValue(static_cast<UChar32>(character), UCHAR_GRAPHEME_CLUSTER_BREAK);
  return kind == U_GCB_EXTEND || kind == U_GCB_SPACING_MARK || kind == U_GCB_ZWJ;
}

}  // namespace engine
