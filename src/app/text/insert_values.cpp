#include "app/text/insert_values.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <vector>

#include "engine/text/characters.h"

namespace app {
namespace {

bool HasRightToLeftLetters(std::string_view text) {
  constexpr unsigned char kFirstByte = 0xd6;  // Hebrew is the first of these alphabets
  if (std::ranges::none_of(text, [](unsigned char byte) { return byte >= kFirstByte; })) return false;
  for (size_t at = 0; at < text.size();) {
    const auto direction = u_charDirection(static_cast<UChar32>(engine::NextCharacter(text, at)));
    if (direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC) return true;
  }
  return false;
}

// Writes a value between Unicode's marks for a part with a direction of its own.
struct Isolated {
  engine::FormatValue value;
  std::string ToString(std::string_view pattern) const { return "\u2068" + value.ToString(pattern) + "\u2069"; }
};

}  // namespace

std::string InsertValues(std::string_view text, std::span<const engine::FormatValue> values) {
  std::string inserted = engine::FormatAll(text, values);
  if (!HasRightToLeftLetters(inserted) || HasRightToLeftLetters(text)) return inserted;
  std::vector<engine::FormatValue> isolated;
  for (const auto& value : values) isolated.emplace_back(Isolated{value});
  return engine::FormatAll(text, isolated);
}

}  // namespace app
