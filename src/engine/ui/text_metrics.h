// Divides texts into lines and measures them, with simple default metrics or those of real fonts.

#pragma once

#include <compare>
#include <glm/vec2.hpp>
#include <limits>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/values/color.h"

namespace engine {

enum class FontStyle { Normal = 0, Bold = 1, Italic = 2, BoldAndItalic = 3 };

struct TextStyle {
  std::string font;
  int size = 14;
  FontStyle style = FontStyle::Normal;
  float lineSpacing = 1;
  bool richText = false;      // has tags: see rich_text.h
  bool avoidsOrphans = true;  // avoids a last line with a single word
  auto operator<=>(const TextStyle&) const = default;
};

struct Letter {
  char32_t character = 0;
  int size = 0;
  FontStyle style = FontStyle::Normal;
  std::optional<Color> color;  // none for the text's own colour
  float advance = 0;           // 0 for all but the first letter that shares a glyph
  uint8_t level = 0;           // direction level of bidirectional text: odd levels run from right to left
};

// The glyph for one letter, or for several that are joined.
struct ShapedGlyph {
  uint32_t letter = 0;           // index of its first letter
  uint16_t font = 0, index = 0;  // see drawing/font.h
  float advance = 0;
  glm::vec2 place{0};  // offset from the pen; in a TextLine, from the start of the baseline
};

// Font measurements, relative to the font size.
class FontMetrics {
 public:
  virtual ~FontMetrics() = default;
  // Appends the glyphs for letters with the same style and direction, from left to right.
  virtual void Shape(std::string_view font, std::span<const Letter> word, std::vector<ShapedGlyph>& glyphs) const = 0;
  virtual float LineHeight(std::string_view font) const = 0;
  virtual float Descent(std::string_view font) const = 0;  // distance from the baseline to the bottom of the line
};

// By default each character is half as wide as high. `metrics` must stay valid until it is replaced.
const FontMetrics& CurrentFontMetrics();
void SetFontMetrics(const FontMetrics* metrics);  // null restores the default

inline constexpr float kNoWrap = std::numeric_limits<float>::infinity();

struct TextLine {
  std::vector<Letter> letters;      // in reading order
  std::vector<ShapedGlyph> glyphs;  // in the order of the letters, with their visible positions
  float width = 0, height = 0;
  float baseline = 0;  // height above the line's bottom

  std::string String() const;  // without tags
};

// Breaks lines at line feeds, and where Unicode allows it if a line would exceed `width`; elsewhere only if necessary.
// `scale` multiplies all font sizes.
std::vector<TextLine> BreakLines(std::string_view text, const TextStyle& style, float width = kNoWrap, float scale = 1);
glm::vec2 SizeOf(const std::vector<TextLine>& lines);
glm::vec2 MeasureText(std::string_view text, const TextStyle& style, float width = kNoWrap);

// Removes lines and letters that don't fit and marks the cuts with "…". At least one line stays. Returns whether
// anything was cut.
bool Truncate(std::vector<TextLine>& lines, const TextStyle& style, glm::vec2 room);

}  // namespace engine
