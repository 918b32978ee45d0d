#include "engine/text/blank.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include "engine/text/characters.h"

namespace engine {

bool IsBlank(std::string_view text) { return Trim(text).empty(); }

std::string_view Trim(std::string_view text) {
  const auto length = static_cast<int32_t>(text.size());
  int32_t begin = 0, end = 0;
  for (int32_t i = 0; i < length;) {
    const int32_t start = i;
    UChar32 character = 0;
    U8_NEXT(text.data(), i, length, character);
    if (u_isUWhiteSpace(character)) continue;
    if (end == 0) begin = start;
    end = i;
  }
  return text.substr(begin, end - begin);
}

std::string InOneLine(std::string_view text) {
  std::string line;
  for (size_t at = 0; at < text.size();) {
    const size_t begin = at;
    NextCharacter(text, at);
    const auto character = text.substr(begin, at - begin);
    if (!IsBlank(character))
      line += character;
    else if (!line.ends_with(' '))
      line += ' ';
  }
  return line;
}

}  // namespace engine
