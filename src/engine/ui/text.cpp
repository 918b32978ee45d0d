#include "engine/ui/text.h"

#include "engine/ui/rect_transform.h"

namespace engine {

void ReadValue(const Layout& layout, TextStyle& style) {
  layout.ExpectOnly({"font", "size", "style", "lineSpacing", "richText"});
  if (const Layout given = layout["font"]) given.Read(style.font);
  if (const Layout given = layout["size"]) given.Read(style.size);
  if (const Layout given = layout["style"]) given.Read(style.style);
  if (const Layout given = layout["lineSpacing"]) given.Read(style.lineSpacing);
  if (const Layout given = layout["richText"]) given.Read(style.richText);
}

void Text::SetText(std::string value) {
  if (value == text.Get()) return;
  text = std::move(value);
  SetVerticesDirty();
  MarkForLayout(Object());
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

std::vector<TextLine> Text::Lines() const {
  if (text->empty()) return {};
  return BreakLines(text.Get(), style, WrapWidth());
}

void Text::BuildMesh(UiMesh& mesh, const Rect& place) const {
  const auto lines = Lines();
  const float letters = CurrentFontMetrics().LineHeight(style), height = letters * style->lineSpacing;
  const glm::vec2 point = PointOf(alignment);
  float top = place.YMax() - (place.height - height * lines.size()) * (1 - point.y);
  for (const TextLine& line : lines) {
    const float left = place.x + (place.width - line.width) * point.x;
    AddQuad(mesh, {left, top - (height + letters) / 2, line.width, letters}, {0, 0, 1, 1}, Color().ToBytes());
    top -= height;
  }
}

}  // namespace engine
