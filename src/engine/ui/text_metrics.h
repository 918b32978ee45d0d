// Lays texts out in lines: with the same metrics everywhere by default, or as a real font says.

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
  bool richText = true;       // see rich_text.h
  bool avoidsOrphans = true;  // no word stands alone on the last line if the line before can spare one
  auto operator<=>(const TextStyle&) const = default;
};

struct Letter {
  char32_t character = 0;
  int size = 0;
  FontStyle style = FontStyle::Normal;
  std::optional<Color> color;  // none: that of the text
  float advance = 0;           // 0 for all but the first of those that share a glyph
  uint8_t level = 0;           // of bidirectional text: odd ones run from right to left
};

// What a font draws for a letter, or for several that belong together.
struct ShapedGlyph {
  uint32_t letter = 0;           // the first of them
  uint16_t font = 0, index = 0;  // see drawing/font.h
  float advance = 0;
  glm::vec2 place{0};  // from the pen; in a TextLine from the start of its baseline
};

// All in shares of the font size.
class FontMetrics {
 public:
  virtual ~FontMetrics() = default;
  // Adds the glyphs of letters with one style and direction, from left to right.
  virtual void Shape(std::string_view font, std::span<const Letter> word, std::vector<ShapedGlyph>& glyphs) const = 0;
  virtual float LineHeight(std::string_view font) const = 0;
  virtual float Descent(std::string_view font) const = 0;  // from the baseline to the bottom of the line
};

// Characters are half as wide as high, until a font is set. `metrics` must live until it is replaced.
const FontMetrics& CurrentFontMetrics();
void SetFontMetrics(const FontMetrics* metrics);  // none: the default

inline constexpr float kNoWrap = std::numeric_limits<float>::infinity();

struct TextLine {
  std::vector<Letter> letters;      // as they are read
  std::vector<ShapedGlyph> glyphs;  // in the same order, where they are seen
  float width = 0, height = 0;
  float baseline = 0;  // above its bottom

  std::string String() const;  // without tags
};

// Breaks at line feeds, and where Unicode allows it when a line gets wider than `width`; elsewhere only if it must.
// `scale` multiplies all font sizes.
std::vector<TextLine> BreakLines(std::string_view text, const TextStyle& style, float width = kNoWrap, float scale = 1);
glm::vec2 SizeOf(const std::vector<TextLine>& lines);
glm::vec2 MeasureText(std::string_view text, const TextStyle& style, float width = kNoWrap);

// Drops the lines and letters that don't fit and marks the cuts with "…". One line always stays. True if it cut any.
bool Truncate(std::vector<TextLine>& lines, const TextStyle& style, glm::vec2 room);

}  // namespace engine
