// How wide and high texts are: the same everywhere by default, or as a real font says.

#pragma once

#include <compare>
#include <glm/vec2.hpp>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class FontStyle { Normal = 0, Bold = 1, Italic = 2, BoldAndItalic = 3 };

struct TextStyle {
  std::string font;
  int size = 14;
  FontStyle style = FontStyle::Normal;
  float lineSpacing = 1;
  bool richText = true;  // <b>, <i>, <size=…>, <color=…> and <material=…> are not shown
  auto operator<=>(const TextStyle&) const = default;
};

class FontMetrics {
 public:
  virtual ~FontMetrics() = default;
  virtual float Advance(char32_t character, const TextStyle& style) const = 0;
  virtual float LineHeight(const TextStyle& style) const = 0;
};

// Characters are half as wide as high, until a font is set. `metrics` must live until it is replaced.
const FontMetrics& CurrentFontMetrics();
void SetFontMetrics(const FontMetrics* metrics);  // none: the default

inline constexpr float kNoWrap = std::numeric_limits<float>::infinity();

struct TextLine {
  std::string text;  // with its tags
  float width;
};

// Breaks at line feeds, and between words where a line gets wider than `width`; within a word only if it must.
std::vector<TextLine> BreakLines(std::string_view text, const TextStyle& style, float width = kNoWrap);
glm::vec2 MeasureText(std::string_view text, const TextStyle& style, float width = kNoWrap);

}  // namespace engine
