#include "engine/text/blank.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace engine {

bool IsBlank(std::string_view text) {
  const auto length = static_cast<int32_t>(text.size());
  for (int32_t i = 0; i < length;) {
    UChar32 character = 0;
    U8_NEXT(text.data(), i, length, character);
    if (!u_isUWhiteSpace(character)) return false;
  }
  return true;
}

}  // namespace engine
