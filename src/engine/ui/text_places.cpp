/*
 * Converts between letter indices and positions in a shown text, for carets and selections.
 * PlacedLines lays out the lines afresh for each query and finds the index of each line's first
 * letter by walking through the string alongside them. The queries then pick a line and use
 * XBefore for the horizontal position.
 */
#include "engine/ui/text_places.h"

#include <algorithm>
#include <cmath>

#include "engine/text/caret_places.h"
#include "engine/text/characters.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

struct PlacedLine {
  TextLine line;
  size_t begin;  // number of letters before the line
  Rect place;

  size_t End() const { return begin + line.letters.size(); }

  float XBefore(size_t letter) const {
    // Relies on the glyphs being in reading order. A letter inside a joined glyph gets the
    // position of the next glyph.
    const auto glyph = std::ranges::lower_bound(line.glyphs, letter - begin, {}, &ShapedGlyph::letter);
    // The side where reading enters the glyph: the right one if it runs from right to left.
    if (glyph != line.glyphs.end()) return place.x + glyph->place.x + (IsReversed(glyph->letter) ? glyph->advance : 0);
    const bool endsAtTheLeft = !line.letters.empty() && IsReversed(line.letters.size() - 1);
    return place.x + (endsAtTheLeft ? line.glyphs.back().place.x : line.width);
  }

 private:
  bool IsReversed(size_t letter) const { return line.letters[letter].level % 2 == 1; }
};

// Skips the blanks and the line feed at a line break, which aren't part of the line.
size_t SkipBreak(std::string_view text, size_t& at) {
  const size_t begin = at;
  while (at < text.size() && text[at] == ' ') ++at;
  if (at < text.size() && text[at] == '\n') ++at;
  // Blanks and line feeds take one byte each, so this is also the number of letters.
  return at - begin;
}

std::vector<PlacedLine> PlacedLines(const Text& text) {
  std::vector<PlacedLine> placed;
  const auto lines = text.String().empty() ? BreakLines({}, text.Style()) : text.Lines();
  // The end of the text has the bottom of the last line, so adding the total height gives the top
  // of the first.
  float top = text.End().y + SizeOf(lines).y;
  size_t letters = 0, at = 0;
  for (const TextLine& line : lines) {
    top -= line.height;
    placed.push_back({line, letters, {text.Rectangle().Rect().x, top, line.width, line.height}});
    letters += line.letters.size();
    for (size_t i = 0; i < line.letters.size() && at < text.String().size(); ++i) NextCharacter(text.String(), at);
    letters += SkipBreak(text.String(), at);
  }
  return placed;
}

}  // namespace

Rect PlaceBefore(const Text& text, size_t letter) {
  const auto lines = PlacedLines(text);
  // If lines begin at 0 and 6, letter 5 is in the first and letter 6 in the second.
  const auto next = std::ranges::upper_bound(lines, letter, {}, &PlacedLine::begin);
  const PlacedLine& line = *std::prev(next);  // the first line begins at 0, so there is one before `next`
  return {line.XBefore(letter), line.place.y, 0, line.place.height};
}

size_t LetterNear(const Text& text, glm::vec2 point) {
  const auto lines = PlacedLines(text);
  // A point above all lines counts for the first one, a point below them for the last.
  auto line = lines.begin();
  while (std::next(line) != lines.end() && point.y < line->place.y) ++line;
  // At a line break, the position after the last letter belongs to the next line.
  const size_t end = std::next(line) == lines.end() ? line->End() : std::min(line->End(), std::next(line)->begin - 1);
  size_t nearest = line->begin;
  for (const size_t letter : CaretPlaces(text.String())) {
    if (letter <= line->begin || letter > end) continue;
    // Letters without a width belong to the previous one.
    if (std::abs(line->XBefore(letter) - point.x) <= std::abs(line->XBefore(nearest) - point.x)) nearest = letter;
  }
  return nearest;
}

std::vector<Rect> PlacesOf(const Text& text, size_t begin, size_t end) {
  std::vector<Rect> places;
  for (const PlacedLine& line : PlacedLines(text)) {
    const size_t first = std::max(begin, line.begin), last = std::min(end, line.End());
    // Also skips empty lines within the selection.
    if (first >= last) continue;
    const float a = line.XBefore(first), b = line.XBefore(last);
    // In a right-to-left line, the end lies to the left of the beginning.
    places.push_back({std::min(a, b), line.place.y, std::abs(b - a), line.place.height});
  }
  return places;
}

}  // namespace engine
