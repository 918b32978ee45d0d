// Rectangles over the letters of a text: the caret, or what is selected.

#pragma once

#include <vector>

#include "engine/ui/graphic.h"

namespace engine {

class Text;

class TextMarks : public Graphic {
 public:
  // They move and are clipped with the text.
  static TextMarks& Make(const Text& text);
  // In the coordinates of the text.
  void Show(std::vector<Rect> value);

 private:
  void BuildMesh(UiMesh& mesh, const Rect& place) const override;

  std::vector<Rect> marks;
};

}  // namespace engine
