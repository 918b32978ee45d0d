// Shows a text in its rectangle.

#pragma once

#include "engine/ui/anchor.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/text_metrics.h"

namespace engine {

void ReadValue(const Layout& layout, TextStyle& style);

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

  // The lines as they are shown. Each is one quad of the mesh.
  std::vector<TextLine> Lines() const;

 protected:
  void BuildMesh(UiMesh& mesh, const Rect& place) const override;

 private:
  float WrapWidth() const;

  Setting<std::string> text{this, "text"};
  Setting<TextStyle> style{this, "style"};
  Setting<Anchor> alignment{this, "alignment", Anchor::MiddleCenter};
  Setting<bool> wraps{this, "wraps", true};
};

}  // namespace engine
