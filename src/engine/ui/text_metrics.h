// Lays texts out in lines: with the same metrics everywhere by default, or as a real font says.

#pragma once

#include <compare>
#include <glm/vec2.hpp>
#include <limits>
#include <optional>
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
  bool richText = true;  // see rich_text.h
  auto operator<=>(const TextStyle&) const = default;
};

struct Letter {
  char32_t character = 0;
  int size = 0;
  FontStyle style = FontStyle::Normal;
  std::optional<Color> color;  // none: that of the text
  float advance = 0;
};

// All in shares of the font size.
class FontMetrics {
 public:
  virtual ~FontMetrics() = default;
  // `next` is the character after it, for kerning, or 0.
  virtual float Advance(std::string_view font, const Letter& letter, char32_t next) const = 0;
  virtual float LineHeight(std::string_view font) const = 0;
  virtual float Descent(std::string_view font) const = 0;  // from the baseline to the bottom of the line
};

// Characters are half as wide as high, until a font is set. `metrics` must live until it is replaced.
const FontMetrics& CurrentFontMetrics();
void SetFontMetrics(const FontMetrics* metrics);  // none: the default

inline constexpr float kNoWrap = std::numeric_limits<float>::infinity();

struct TextLine {
  std::vector<Letter> letters;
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
