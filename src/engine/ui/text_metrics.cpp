#include "engine/ui/text_metrics.h"

#include <algorithm>
#include <array>

#include "engine/text/characters.h"

namespace engine {
namespace {

class FixedMetrics : public FontMetrics {
 public:
  float Advance(char32_t, const TextStyle& style) const override { return style.size * 0.5f; }
  float LineHeight(const TextStyle& style) const override { return static_cast<float>(style.size); }
};

const FixedMetrics fixed;
const FontMetrics* currentMetrics = &fixed;

// The length of the tag that begins here, or 0.
size_t TagLength(std::string_view text) {
  if (!text.starts_with('<')) return 0;
  const auto end = text.find('>');
  if (end == std::string_view::npos) return 0;
  auto name = text.substr(1, end - 1);
  if (name.starts_with('/')) name.remove_prefix(1);
  name = name.substr(0, name.find('='));
  static constexpr std::array<std::string_view, 5> kTags{"b", "i", "size", "color", "material"};
  return std::ranges::find(kTags, name) == kTags.end() ? 0 : end + 1;
}

// Gathers one line; remembers the last blank, where the line may end.
struct OpenLine {
  size_t begin = 0;
  float width = 0;
  size_t blank = std::string_view::npos;  // its place, and the width before and behind it
  float widthBeforeBlank = 0;
  float widthAfterBlank = 0;
};

}  // namespace

const FontMetrics& CurrentFontMetrics() { return *currentMetrics; }
void SetFontMetrics(const FontMetrics* metrics) { currentMetrics = metrics ? metrics : &fixed; }

std::vector<TextLine> BreakLines(std::string_view text, const TextStyle& style, float width) {
  std::vector<TextLine> lines;
  OpenLine line;
  const auto close = [&](size_t end, float lineWidth) {
    lines.push_back({std::string(text.substr(line.begin, end - line.begin)), lineWidth});
  };

  for (size_t at = 0; at < text.size();) {
    if (const auto tag = style.richText ? TagLength(text.substr(at)) : 0) {
      at += tag;
      continue;
    }
    const auto here = at;
    const auto character = NextCharacter(text, at);
    if (character == U'\n') {
      close(here, line.width);
      line = {.begin = at};
      continue;
    }
    const float advance = currentMetrics->Advance(character, style);
    const bool isBlank = character == U' ';
    if (!isBlank && line.width + advance > width && line.width > 0) {
      if (line.blank != std::string_view::npos) {
        close(line.blank, line.widthBeforeBlank);
        line = {.begin = line.blank + 1, .width = line.width - line.widthAfterBlank};
      } else {
        close(here, line.width);
        line = {.begin = here};
      }
    }
    if (isBlank) {
      line.blank = here;
      line.widthBeforeBlank = line.width;
      line.widthAfterBlank = line.width + advance;
    }
    line.width += advance;
  }
  close(text.size(), line.width);
  return lines;
}

glm::vec2 MeasureText(std::string_view text, const TextStyle& style, float width) {
  if (text.empty()) return {0, 0};
  const auto lines = BreakLines(text, style, width);
  const auto widest = std::ranges::max_element(lines, {}, &TextLine::width);
  return {widest->width, lines.size() * currentMetrics->LineHeight(style) * style.lineSpacing};
}

}  // namespace engine
