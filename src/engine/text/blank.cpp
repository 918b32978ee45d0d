#include "engine/text/blank.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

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

}  // namespace engine
