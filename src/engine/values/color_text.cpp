#include "engine/values/color_text.h"

#include <charconv>

namespace engine {

std::optional<Color> ParseColor(std::string_view digits) {
  const size_t width = digits.size() > 4 ? 2 : 1;  // digits for each channel
  if (digits.size() != 3 * width && digits.size() != 4 * width) return std::nullopt;
  uint8_t channels[4] = {0, 0, 0, 255};
  for (size_t i = 0; i * width < digits.size(); ++i) {
    const char* const begin = digits.data() + i * width;
    if (std::from_chars(begin, begin + width, channels[i], 16).ptr != begin + width) return std::nullopt;
    if (width == 1) channels[i] *= 0x11;
  }
  return Color::From({channels[0], channels[1], channels[2], channels[3]});
}

}  // namespace engine
