// Shows a text in its rectangle.

#pragma once

#include "engine/ui/anchor.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/text_metrics.h"

namespace engine {

void ReadValue(const Layout& layout, TextStyle& style);

// What a text does when it doesn't fit its rectangle.
enum class TextOverflow {
  Overflow,
  Ellipsis,
  Shrink,  // down to 60 %, then an ellipsis
};

// In the mesh of a text each glyph is a quad as wide as its advance and as high as its line, so mesh effects work on
// it. The third texture coordinates tell the renderer what it shows. They come in the order in which they are read.
inline constexpr size_t kGlyphVertices = 6;
struct GlyphMark {
  uint16_t font, index;
  float size;
  bool isSlanted;
  float baseline;  // above the bottom of the quad

  glm::vec4 ToUV() const { return {font, index, isSlanted ? -size : size, baseline}; }
  static GlyphMark Of(const UiVertex& vertex) {
    const glm::vec4& uv = vertex.uv[2];
    return {uint16_t(uv.x), uint16_t(uv.y), std::abs(uv.z), uv.z < 0, uv.w};
  }
};
// `alignment` runs from (0, 0), the lower left corner, to (1, 1).
void AddTextLines(UiMesh& mesh, const std::vector<TextLine>& lines, const Rect& place, glm::vec2 alignment,
                  const Color& color);

class Text : public Graphic, public LayoutContent {
 public:
  const std::string& String() const { return text; }
  void SetText(std::string value);

  const TextStyle& Style() const { return style; }
  void SetStyle(const TextStyle& value);
  int FontSize() const { return style->size; }
  void SetFontSize(int value);
  float LineSpacing() const { return style->lineSpacing; }
  void SetLineSpacing(float value);

  // In one line per line of the text.
  float PreferredWidth() const;
  // With lines that are broken where the rectangle ends.
  float PreferredHeight() const;
  float PreferredSize(Axis axis) const override;

  void SetOverflow(TextOverflow value);
  // As they are shown: shrunk or cut if need be.
  std::vector<TextLine> Lines() const { return Fit().lines; }
  // Whether they leave the rectangle by more than the empty space above and below the letters.
  bool Overflows() const;
  bool IsTruncated() const { return Fit().truncated; }
  // Where the next letter would stand, in its own coordinates: as high as the last line, and without width.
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
