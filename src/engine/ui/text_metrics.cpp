#include "engine/ui/text_metrics.h"

#include <unicode/brkiter.h>

#include <algorithm>
#include <span>

#include "engine/text/characters.h"
#include "engine/ui/rich_text.h"

namespace engine {
namespace {

class FixedMetrics : public FontMetrics {
 public:
  float Advance(std::string_view, const Letter&, char32_t) const override { return 0.5f; }
  float LineHeight(std::string_view) const override { return 1; }
  float Descent(std::string_view) const override { return 0.2f; }
};

const FixedMetrics fixedMetrics;
const FontMetrics* currentMetrics = &fixedMetrics;

// A rectangle that was fitted to a text must hold it in spite of rounding.
constexpr float kTextSlack = 0.01f;

using Letters = std::span<const Letter>;

float WidthOf(Letters letters) {
  float width = 0;
  for (const Letter& letter : letters) width += letter.advance;
  return width;
}

// Whether a line may begin at each letter.
std::vector<bool> BreakOpportunities(Letters letters) {
  static const std::unique_ptr<icu::BreakIterator> breaker = [] {
    UErrorCode status = U_ZERO_ERROR;
    return std::unique_ptr<icu::BreakIterator>(icu::BreakIterator::createLineInstance(icu::Locale::getRoot(), status));
  }();
  std::vector<bool> mayBegin(letters.size() + 1);
  if (!breaker) return mayBegin;
  icu::UnicodeString text;
  for (const Letter& letter : letters) text.append(UChar32(letter.character));
  breaker->setText(text);
  size_t index = 0;
  for (int from = breaker->first(), to = breaker->next(); to != icu::BreakIterator::DONE; to = breaker->next()) {
    index += size_t(text.countChar32(from, to - from));
    mayBegin[std::min(index, letters.size())] = true;
    from = to;
  }
  return mayBegin;
}

TextLine MakeLine(Letters letters, const TextStyle& style, float scale) {
  const float size =
      letters.empty() ? float(style.size) * scale : float(std::ranges::max(letters, {}, &Letter::size).size);
  const float natural = currentMetrics->LineHeight(style.font) * size, height = natural * style.lineSpacing;
  return {{letters.begin(), letters.end()},
          WidthOf(letters),
          height,
          (height - natural) / 2 + currentMetrics->Descent(style.font) * size};
}

// Where the line that begins at `begin` ends. Blanks may hang over the edge.
size_t EndOfLine(Letters letters, const std::vector<bool>& mayBegin, size_t begin, float width) {
  size_t lastBreak = begin;
  float used = 0;
  for (size_t i = begin; i < letters.size(); ++i) {
    if (mayBegin[i]) lastBreak = i;
    used += letters[i].advance;
    if (i > begin && letters[i].character != U' ' && used > width + kTextSlack)
      return lastBreak > begin ? lastBreak : i;
  }
  return letters.size();
}

void AddParagraph(std::vector<TextLine>& lines, Letters letters, const TextStyle& style, float width, float scale) {
  if (letters.empty() || WidthOf(letters) <= width + kTextSlack)
    return lines.push_back(MakeLine(letters, style, scale));
  const auto mayBegin = BreakOpportunities(letters);
  for (size_t begin = 0; begin < letters.size();) {
    const size_t end = EndOfLine(letters, mayBegin, begin, width);
    size_t shown = end;
    while (end < letters.size() && shown > begin && letters[shown - 1].character == U' ') --shown;
    lines.push_back(MakeLine(letters.subspan(begin, shown - begin), style, scale));
    begin = end;
  }
}

void EndWithEllipsis(TextLine& line, const TextStyle& style, float width) {
  Letter dots = line.letters.empty() ? Letter{.size = style.size, .style = style.style} : line.letters.back();
  dots.character = U'…';
  dots.advance = currentMetrics->Advance(style.font, dots, 0) * float(dots.size);
  while (!line.letters.empty() &&
         (line.width + dots.advance > width + kTextSlack || line.letters.back().character == U' ')) {
    line.width -= line.letters.back().advance;
    line.letters.pop_back();
  }
  line.letters.push_back(dots);
  line.width += dots.advance;
}

}  // namespace

const FontMetrics& CurrentFontMetrics() { return *currentMetrics; }
void SetFontMetrics(const FontMetrics* metrics) { currentMetrics = metrics ? metrics : &fixedMetrics; }

std::string TextLine::String() const {
  std::string text;
  for (const Letter& letter : letters) AppendCharacter(text, letter.character);
  return text;
}

std::vector<TextLine> BreakLines(std::string_view text, const TextStyle& style, float width, float scale) {
  std::vector<Letter> letters = ParseRichText(text, style);
  std::erase_if(letters, [](const Letter& letter) { return letter.character == U'\r'; });
  for (size_t i = 0; i < letters.size(); ++i) {
    Letter& letter = letters[i];
    if (letter.character == U'\t') letter.character = U' ';
    letter.size = std::max(1, int(float(letter.size) * scale));
    const char32_t next = i + 1 < letters.size() ? letters[i + 1].character : 0;
    letter.advance = currentMetrics->Advance(style.font, letter, next) * float(letter.size);
  }
  std::vector<TextLine> lines;
  for (auto begin = letters.begin();;) {
    const auto end = std::ranges::find(begin, letters.end(), U'\n', &Letter::character);
    AddParagraph(lines, {begin, end}, style, width, scale);
    if (end == letters.end()) return lines;
    begin = end + 1;
  }
}

glm::vec2 SizeOf(const std::vector<TextLine>& lines) {
  glm::vec2 size(0);
  for (const TextLine& line : lines) size = {std::max(size.x, line.width), size.y + line.height};
  return size;
}

glm::vec2 MeasureText(std::string_view text, const TextStyle& style, float width) {
  return text.empty() ? glm::vec2(0) : SizeOf(BreakLines(text, style, width));
}

bool Truncate(std::vector<TextLine>& lines, const TextStyle& style, glm::vec2 room) {
  const size_t all = lines.size();
  while (lines.size() > 1 && SizeOf(lines).y > room.y + kTextSlack) lines.pop_back();
  bool cut = false;
  for (TextLine& line : lines) {
    const bool lostFollowers = lines.size() < all && &line == &lines.back();
    if (!lostFollowers && line.width <= room.x + kTextSlack) continue;
    EndWithEllipsis(line, style, room.x);
    cut = true;
  }
  return cut;
}

}  // namespace engine
