// A graphic that shows a text in its rectangle.

#pragma once

#include "engine/ui/anchor.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/text_metrics.h"

namespace engine {

void ReadValue(const Layout& layout, TextStyle& style);

// What happens to a text that doesn't fit its rectangle.
enum class TextOverflow {
  Overflow,
  Ellipsis,
  Shrink,  // reduces the size down to 60 %, then cuts it with an ellipsis
};

// In the mesh of a text, each glyph is a quad with the width of its advance and the height of its line, so that mesh
// effects can process it. The third set of texture coordinates tells the renderer which glyph it is. The glyphs are in
// reading order.
inline constexpr size_t kGlyphVertices = 6;
struct GlyphMark {
  uint16_t font, index;
  float size;
  bool isSlanted;
  float baseline;  // height above the quad's bottom

  glm::vec4 ToUV() const { return {font, index, isSlanted ? -size : size, baseline}; }
  static GlyphMark Of(const UiVertex& vertex) {
    const glm::vec4& uv = vertex.uv[2];
    return {uint16_t(uv.x), uint16_t(uv.y), std::abs(uv.z), uv.z < 0, uv.w};
  }
};
// `alignment` is a relative position: (0, 0) is the lower left corner, (1, 1) the upper right one.
void AddTextLines(UiMesh& mesh, const std::vector<TextLine>& lines, const Rect& place, glm::vec2 alignment,
                  const Color& color);

class Text : public Graphic, public LayoutContent {
 public:
  const std::string& String() const { return text; }
  void SetText(std::string value);
  // With the tags of rich_text.h. Only for the game's own texts: what other players write is shown as it is.
  void SetRichText(std::string value);

  const TextStyle& Style() const { return style; }
  void SetStyle(const TextStyle& value);
  int FontSize() const { return style->size; }
  void SetFontSize(int value);
  float LineSpacing() const { return style->lineSpacing; }
  void SetLineSpacing(float value);

  // The width without additional line breaks.
  float PreferredWidth() const;
  // The height with lines that wrap at the rectangle's width.
  float PreferredHeight() const;
  float PreferredSize(Axis axis) const override;

  void SetOverflow(TextOverflow value);
  // The lines as they are shown, after shrinking or cutting.
  std::vector<TextLine> Lines() const { return Fit().lines; }
  // Tells whether the lines exceed the rectangle by more than the empty space above and below the letters.
  bool Overflows() const;
  bool IsTruncated() const { return Fit().truncated; }
  // The position of the next letter in its own coordinates, with the height of the last line and no width.
  Rect End() const;

 protected:
  void BuildMesh(UiMesh& mesh, const Rect& place) const override;

 private:
  struct FittedLines {
    std::vector<TextLine> lines;
    bool truncated = false;
  };
  FittedLines Fit() const;
  float WrapWidth() const;

  Setting<std::string> text{this, "text"};
  Setting<TextStyle> style{this, "style"};
  Setting<Anchor> alignment{this, "alignment", Anchor::MiddleCenter};
  Setting<bool> wraps{this, "wraps", true};
  Setting<TextOverflow> overflow{this, "overflow", TextOverflow::Overflow};
};

}  // namespace engine
