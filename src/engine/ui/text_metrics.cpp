/*
 * Turns a string into lines of placed glyphs. BreakLines parses the letters, splits them at line
 * feeds and gives each paragraph its direction levels; the paragraph is shaped as one line first,
 * and only if that is too wide do its letter advances decide the breaks, after which each part is
 * shaped anew. Truncate works on finished lines and reshapes those it cuts. Shaping goes through
 * the current metrics, which are relative to the font size, and AddWord scales them.
 */
#include "engine/ui/text_metrics.h"

#include <unicode/brkiter.h>
#include <unicode/ubidi.h>

#include <algorithm>

#include "engine/text/characters.h"
#include "engine/ui/rich_text.h"

namespace engine {
namespace {

class FixedMetrics : public FontMetrics {
 public:
  void Shape(std::string_view, std::span<const Letter> word, std::vector<ShapedGlyph>& glyphs) const override {
    for (uint32_t i = 0; i < word.size(); ++i) glyphs.push_back({.letter = i, .advance = 0.5f});
  }
  float LineHeight(std::string_view) const override { return 1; }
  float Descent(std::string_view) const override { return 0.2f; }
};

const FixedMetrics fixedMetrics;
// Never null: SetFontMetrics puts the fixed metrics in the place of null.
const FontMetrics* currentMetrics = &fixedMetrics;

// Tolerates rounding errors, so that a rectangle that was fitted to a text has room for it.
constexpr float kTextSlack = 0.01f;

using Letters = std::span<const Letter>;

bool RunsRightToLeft(const Letter& letter) {
  constexpr char32_t kFirst = 0x590;
  constexpr UCharDirection kDirections[] = {U_RIGHT_TO_LEFT, U_RIGHT_TO_LEFT_ARABIC, U_RIGHT_TO_LEFT_EMBEDDING,
                                            U_RIGHT_TO_LEFT_OVERRIDE, U_RIGHT_TO_LEFT_ISOLATE};
  return letter.character >= kFirst && std::ranges::count(kDirections, u_charDirection(UChar32(letter.character)));
}

// The first letter with a direction determines that of the paragraph.
void SetLevels(std::span<Letter> paragraph) {
  // Without such letters all levels stay 0, which also spares ShapeLine the reordering.
  if (std::ranges::none_of(paragraph, RunsRightToLeft)) return;
  icu::UnicodeString text;
  for (const Letter& letter : paragraph) text.append(UChar32(letter.character));
  UErrorCode status = U_ZERO_ERROR;
  const std::unique_ptr<UBiDi, decltype(&ubidi_close)> bidi(ubidi_open(), ubidi_close);
  ubidi_setPara(bidi.get(), text.getBuffer(), text.length(), UBIDI_DEFAULT_LTR, nullptr, &status);
  const UBiDiLevel* level = ubidi_getLevels(bidi.get(), &status);
  // After a failure the letters keep level 0 and are laid out from left to right.
  if (U_FAILURE(status)) return;
  for (Letter& letter : paragraph) {
    letter.level = *level;
    // The levels are per UTF-16 unit, so a letter above U+FFFF skips two of them.
    level += U16_LENGTH(letter.character);
  }
}

// Blanks and East Asian characters are shaped separately, so that line breaks rarely divide a shaped word.
bool StandsAlone(char32_t character) {
  constexpr std::pair<char32_t, char32_t> kRanges[] = {
      {0x2e80, 0x9fff}, {0xac00, 0xd7a3}, {0xf900, 0xfaff}, {0x20000, 0x3ffff}};
  // Works because the ranges are in ascending order: below the first one, only the blank stands
  // alone.
  if (character < kRanges[0].first) return character == U' ';
  return std::ranges::any_of(kRanges,
                             [&](const auto& range) { return character >= range.first && character <= range.second; });
}

// Returns the letters that are shaped together. Their shape doesn't depend on their neighbours, so it can be cached.
Letters FirstWord(Letters letters) {
  // Needs at least one letter. "ab cd" gives "ab", then the blank, then "cd".
  const Letter& first = letters[0];
  const auto belongsToIt = [&first](const Letter& next) {
    if (next.style != first.style || next.size != first.size || next.level != first.level) return false;
    // A combining mark stays with its base, even if that stands alone.
    return IsMark(next.character) || (!StandsAlone(first.character) && !StandsAlone(next.character));
  };
  size_t end = 1;
  while (end < letters.size() && belongsToIt(letters[end])) ++end;
  return letters.first(end);
}

// Appends a word to the line.
void AddWord(TextLine& line, Letters word, std::string_view font) {
  const size_t known = line.glyphs.size();
  currentMetrics->Shape(font, word, line.glyphs);
  // The word must be a view into the line's own letters, as its index is the distance between the
  // pointers.
  const auto first = uint32_t(word.data() - line.letters.data());
  const auto size = float(word[0].size);
  for (ShapedGlyph& glyph : std::span(line.glyphs).subspan(known)) {
    glyph.letter += first;
    glyph.place = {line.width + glyph.place.x * size, glyph.place.y * size};
    glyph.advance *= size;
    // Adds up, because a letter may have several glyphs. Letters that share the glyph of an
    // earlier one keep 0.
    line.letters[glyph.letter].advance += glyph.advance;
    line.width += glyph.advance;
  }
}

void AddWordsFromLeftToRight(TextLine& line, const std::vector<Letters>& words, std::string_view font) {
  std::vector<UBiDiLevel> levels;
  for (const Letters word : words) levels.push_back(word[0].level);
  std::vector<int32_t> order(words.size());
  // Gives the index of the word for each visible position from the left: the levels 0, 1, 1, 0
  // give the order 0, 2, 1, 3.
  ubidi_reorderVisual(levels.data(), int32_t(levels.size()), order.data());
  for (const int32_t index : order) AddWord(line, words[size_t(index)], font);
  // The words were added by visible position. Sorting restores the reading order that TextLine
  // promises; the places stay as they are.
  std::ranges::stable_sort(line.glyphs, {}, &ShapedGlyph::letter);
}

// Sets all members except for the letters and the height.
void ShapeLine(TextLine& line, std::string_view font) {
  line.glyphs.clear();
  line.glyphs.reserve(line.letters.size());
  line.width = 0;
  // AddWord accumulates advances, so those from an earlier shaping must go first.
  for (Letter& letter : line.letters) letter.advance = 0;
  const bool isReordered = std::ranges::any_of(line.letters, [](const Letter& letter) { return letter.level > 0; });
  std::vector<Letters> words;
  for (Letters rest = line.letters; !rest.empty();) {
    const Letters word = FirstWord(rest);
    isReordered ? words.push_back(word) : AddWord(line, word, font);
    rest = rest.subspan(word.size());
  }
  if (isReordered) AddWordsFromLeftToRight(line, words, font);
}

// For each letter, tells whether a new line may begin there.
std::vector<bool> BreakOpportunities(Letters letters) {
  static const std::unique_ptr<icu::BreakIterator> breaker = [] {
    UErrorCode status = U_ZERO_ERROR;
    return std::unique_ptr<icu::BreakIterator>(icu::BreakIterator::createLineInstance(icu::Locale::getRoot(), status));
  }();
  // Has one more entry for the end of the text. Entry 0 stays false.
  std::vector<bool> mayBegin(letters.size() + 1);
  // Without a breaker, lines are only divided where the width forces it.
  if (!breaker) return mayBegin;
  icu::UnicodeString text;
  for (const Letter& letter : letters) text.append(UChar32(letter.character));
  breaker->setText(text);
  size_t index = 0;
  for (int from = breaker->first(), to = breaker->next(); to != icu::BreakIterator::DONE; to = breaker->next()) {
    // The breaker counts UTF-16 units, but the result is indexed by letters.
    index += size_t(text.countChar32(from, to - from));
    mayBegin[std::min(index, letters.size())] = true;
    from = to;
  }
  return mayBegin;
}

// The largest letter determines the height, and an empty line takes the style's size. Additional
// spacing is divided equally above and below: with the fixed metrics, size 20 and spacing 1.5 give
// a height of 30 and a baseline at 5 + 4 = 9.
TextLine MakeLine(Letters letters, const TextStyle& style, float scale) {
  const float size =
      letters.empty() ? float(style.size) * scale : float(std::ranges::max(letters, {}, &Letter::size).size);
  const float natural = currentMetrics->LineHeight(style.font) * size, height = natural * style.lineSpacing;
  TextLine line{.letters = {letters.begin(), letters.end()},
                .height = height,
                .baseline = (height - natural) / 2 + currentMetrics->Descent(style.font) * size};
  ShapeLine(line, style.font);
  return line;
}

// A divided number would read as two.
bool IsInNumber(Letters letters, size_t index) {
  const auto belongs = [](const Letter& letter) {
    return (letter.character >= U'0' && letter.character <= U'9') || letter.character == U',' ||
           letter.character == U'.';
  };
  // The index must be at least 1; EndOfLine ensures this by skipping the first letter of a line.
  return belongs(letters[index - 1]) && belongs(letters[index]);
}

// Returns the end of the line that begins at `begin`. Blanks and numbers may exceed the width.
size_t EndOfLine(Letters letters, const std::vector<bool>& mayBegin, size_t begin, float width) {
  size_t lastBreak = begin;
  float used = 0;
  for (size_t i = begin; i < letters.size(); ++i) {
    if (mayBegin[i]) lastBreak = i;
    used += letters[i].advance;
    const bool mayHang = letters[i].character == U' ' || letters[i].advance == 0;
    // The first letter stays even if it is too wide, so that each line makes progress. Letters
    // without an advance stay with the glyph they belong to.
    if (i == begin || mayHang || used <= width + kTextSlack) continue;
    // With letters 10 wide and a width of 30, "ab cdef" ends its first line after the blank, at 3.
    // The rest has no break, so it is divided at 6 into "cde" and "f".
    if (lastBreak > begin) return lastBreak;
    if (!IsInNumber(letters, i)) return i;
  }
  return letters.size();
}

// If the last line has a single word, moves another word there, unless that was the only one in its line.
void JoinLastWord(Letters letters, const std::vector<bool>& mayBegin, std::vector<size_t>& ends, float width) {
  if (ends.size() < 2) return;
  const size_t last = ends[ends.size() - 2], before = ends.size() < 3 ? 0 : ends[ends.size() - 3];
  // A break inside the last line means that it has several words already. The final entry is left
  // out, as it is the end of the text.
  if (std::find(mayBegin.begin() + ptrdiff_t(last) + 1, mayBegin.end() - 1, true) != mayBegin.end() - 1) return;
  size_t begin = last - 1;
  while (begin > before && !mayBegin[begin]) --begin;
  float joined = 0;
  for (const Letter& letter : letters.subspan(begin)) joined += letter.advance;
  // With letters 10 wide and a width of 80, "aa bb cc dd" first ends its lines at 9 and 11. "cc
  // dd" takes 50, so the first end moves to 6.
  if (begin > before && joined <= width + kTextSlack) ends[ends.size() - 2] = begin;
}

// Each end is the beginning of the next line. EndOfLine returns more than `begin`, so the loop
// terminates.
std::vector<size_t> EndsOfLines(Letters letters, float width, bool avoidsOrphans) {
  const auto mayBegin = BreakOpportunities(letters);
  std::vector<size_t> ends;
  for (size_t begin = 0; begin < letters.size(); begin = ends.back())
    ends.push_back(EndOfLine(letters, mayBegin, begin, width));
  if (avoidsOrphans) JoinLastWord(letters, mayBegin, ends, width);
  return ends;
}

void AddParagraph(std::vector<TextLine>& lines, std::span<Letter> paragraph, const TextStyle& style, float width,
                  float scale) {
  SetLevels(paragraph);
  TextLine whole = MakeLine(paragraph, style, scale);
  if (whole.width <= width + kTextSlack) return lines.push_back(std::move(whole));
  // A view into `whole`, which must outlive the loop.
  const Letters letters = whole.letters;
  size_t begin = 0;
  for (const size_t end : EndsOfLines(letters, width, style.avoidsOrphans)) {
    // Blanks before a wrap are dropped from the line, but those at the end of the paragraph stay.
    size_t shown = end;
    while (end < letters.size() && shown > begin && letters[shown - 1].character == U' ') --shown;
    lines.push_back(MakeLine(letters.subspan(begin, shown - begin), style, scale));
    begin = end;
  }
}

// The dots copy the last letter, and so its size, colour and direction. Letters are removed in
// reading order from the end until the dots fit, and blanks before the dots go too. The widths are
// only subtracted here; the final shaping sets the exact ones.
void EndWithEllipsis(TextLine& line, const TextStyle& style, float width) {
  Letter dots = line.letters.empty() ? Letter{.size = style.size, .style = style.style} : line.letters.back();
  dots.character = U'…';
  const float room = width - MakeLine({&dots, 1}, style, 1).width;
  while (!line.letters.empty() && (line.width > room + kTextSlack || line.letters.back().character == U' ')) {
    line.width -= line.letters.back().advance;
    line.letters.pop_back();
  }
  line.letters.push_back(dots);
  ShapeLine(line, style.font);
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
  for (Letter& letter : letters) {
    // Comes before control characters are erased, so that a tab still separates words.
    if (letter.character == U'\t') letter.character = U' ';
    // Sizes are cut to whole numbers: 14 at 60 % becomes 8.
    letter.size = std::max(1, int(float(letter.size) * scale));
  }
  std::erase_if(letters, [](const Letter& letter) { return IsControl(letter.character) && letter.character != U'\n'; });
  std::vector<TextLine> lines;
  for (auto begin = letters.begin();;) {
    const auto end = std::ranges::find(begin, letters.end(), U'\n', &Letter::character);
    AddParagraph(lines, {begin, end}, style, width, scale);
    // Leaves after the last paragraph even if that is empty, so "a" with a line feed gives two
    // lines.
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
  // BreakLines would return one empty line with a height here.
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
