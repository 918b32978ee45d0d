// Rectangles behind or between the letters of a text: the caret or the selection.

#pragma once

#include <vector>

#include "engine/ui/graphic.h"

namespace engine {

class Text;

class TextMarks : public Graphic {
 public:
  // Creates marks that move and are clipped with the text.
  static TextMarks& Make(const Text& text);
  // Sets the rectangles in the coordinates of the text.
  void Show(std::vector<Rect> value);

 private:
  void BuildMesh(UiMesh& mesh, const Rect& place) const override;

  std::vector<Rect> marks;
};

}  // namespace engine
