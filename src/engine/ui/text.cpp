/*
 * Fits a string into the rectangle of a graphic and turns the resulting lines into quads. Setters
 * compare or copy the stored style and mark vertices or layout as outdated, and nothing is cached:
 * Fit breaks, shrinks and cuts the lines again whenever the mesh, the end position or an overflow
 * test asks for them. Preferred sizes are measured without Fit, so they describe the full text.
 */
#include "engine/ui/text.h"

#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

bool Leaves(const std::vector<TextLine>& lines, glm::vec2 room) {
  constexpr float kEmptyShareOfALine = 0.2f, kRounding = 0.5f;
  if (lines.empty()) return false;
  const glm::vec2 size = SizeOf(lines);
  return size.x > room.x + kRounding || size.y - lines[0].height * kEmptyShareOfALine > room.y;
}

// After a right-to-left letter the text goes on at the left edge of its glyph, otherwise at the
// right edge. At level 0 that is simply the line's width.
float EndOf(const TextLine& line) {
  if (line.glyphs.empty() || line.letters.back().level == 0) return line.width;
  const ShapedGlyph& last = line.glyphs.back();
  const bool runsRightToLeft = line.letters.back().level % 2 == 1;
  return last.place.x + (runsRightToLeft ? 0 : last.advance);
}

}  // namespace

// A key that isn't given leaves its member as it was.
void ReadValue(const Layout& layout, TextStyle& style) {
  layout.ExpectOnly({"font", "size", "style", "lineSpacing", "richText", "avoidsOrphans"});
  if (const Layout given = layout["font"]) given.Read(style.font);
  if (const Layout given = layout["size"]) given.Read(style.size);
  if (const Layout given = layout["style"]) given.Read(style.style);
  if (const Layout given = layout["lineSpacing"]) given.Read(style.lineSpacing);
  if (const Layout given = layout["richText"]) given.Read(style.richText);
  if (const Layout given = layout["avoidsOrphans"]) given.Read(style.avoidsOrphans);
}

void Text::SetText(std::string value) {
  TextStyle next = style;
  next.richText = false;
  // Comes before the comparison, so that the same string still loses its rich text mode.
  SetStyle(next);
  if (value == text.Get()) return;
  text = std::move(value);
  SetVerticesDirty();
  MarkForLayout(Object());
}

void Text::SetRichText(std::string value) {
  if (value == text.Get() && style->richText) return;
  SetText(std::move(value));
  // Must follow SetText, which turns the tags off.
  TextStyle next = style;
  next.richText = true;
  SetStyle(next);
}

void Text::SetStyle(const TextStyle& value) {
  if (value == style.Get()) return;
  style = value;
  SetVerticesDirty();
  MarkForLayout(Object());
}

void Text::SetFontSize(int value) {
  TextStyle next = style;
  next.size = value;
  SetStyle(next);
}

void Text::SetLineSpacing(float value) {
  TextStyle next = style;
  next.lineSpacing = value;
  SetStyle(next);
}

float Text::WrapWidth() const { return wraps ? Rectangle().Size().x : kNoWrap; }
float Text::PreferredWidth() const { return MeasureText(text.Get(), style).x; }
float Text::PreferredHeight() const { return MeasureText(text.Get(), style, WrapWidth()).y; }
float Text::PreferredSize(Axis axis) const { return axis == Axis::Horizontal ? PreferredWidth() : PreferredHeight(); }

// Needs no new layout, as the preferred sizes don't depend on the overflow.
void Text::SetOverflow(TextOverflow value) {
  overflow = value;
  SetVerticesDirty();
}

Text::FittedLines Text::Fit() const {
  if (text->empty()) return {};
  auto lines = BreakLines(text.Get(), style, WrapWidth());
  if (overflow == TextOverflow::Overflow) return {std::move(lines)};
  const glm::vec2 room = Rectangle().Size();
  float scale = 1;
  // Tries 95 %, 90 % and so on to 60 %, and stops at the first size that fits. With Ellipsis the
  // scale stays 1.
  for (int percent = 95; overflow == TextOverflow::Shrink && percent >= 60 && Leaves(lines, room); percent -= 5) {
    scale = float(percent) / 100;
    lines = BreakLines(text.Get(), style, WrapWidth(), scale);
  }
  if (!Leaves(lines, room)) return {std::move(lines)};
  TextStyle full = style;
  full.avoidsOrphans = false;  // the word would be cut off with the last line
  lines = BreakLines(text.Get(), full, WrapWidth(), scale);
  const bool truncated = Truncate(lines, style, room);
  return {std::move(lines), truncated};
}

bool Text::Overflows() const { return Leaves(Lines(), Rectangle().Size()); }

Rect Text::End() const {
  // An empty text has no fitted lines, but breaking it gives one empty line with the height of the
  // style, so `back` is valid.
  const auto lines = text->empty() ? BreakLines({}, style) : Lines();
  const TextLine& last = lines.back();
  const Rect place = Rectangle().Rect();
  const glm::vec2 room = place.Size() - glm::vec2(last.width, SizeOf(lines).y);
  const glm::vec2 corner = place.Min() + room * PointOf(alignment);
  return {corner.x + EndOf(last), corner.y, 0, last.height};
}

void Text::BuildMesh(UiMesh& mesh, const Rect& place) const {
  AddTextLines(mesh, Lines(), place, PointOf(alignment), Color());
}

void AddTextLines(UiMesh& mesh, const std::vector<TextLine>& lines, const Rect& place, glm::vec2 alignment,
                  const Color& color) {
  // Starts at the upper edge of the block: two lines of 20, centred in a height of 100 from 0,
  // start at 70 and get their bottoms at 50 and 30.
  float bottom = place.YMax() - (place.height - SizeOf(lines).y) * (1 - alignment.y);
  for (const TextLine& line : lines) {
    bottom -= line.height;
    const float left = place.x + (place.width - line.width) * alignment.x;
    for (const ShapedGlyph& glyph : line.glyphs) {
      const Letter& letter = line.letters[glyph.letter];
      if (letter.character == U' ') continue;
      // A letter's own colour still fades with the graphic's alpha.
      const Color paint = letter.color ? letter.color->WithAlpha(letter.color->a * color.a) : color;
      AddQuad(mesh, {left + glyph.place.x, bottom, glyph.advance, line.height}, {0, 0, 1, 1}, paint.ToBytes());
      const bool isSlanted = int(letter.style) & int(FontStyle::Italic);
      const GlyphMark mark{glyph.font, glyph.index, float(letter.size), isSlanted, line.baseline + glyph.place.y};
      // Marks the vertices that AddQuad has just appended.
      for (size_t i = mesh.size() - kGlyphVertices; i < mesh.size(); ++i) mesh[i].uv[2] = mark.ToUV();
    }
  }
}

}  // namespace engine
