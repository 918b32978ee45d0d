/*
 * Draws rectangles on a child object that covers a text, so that places in the text's coordinates
 * need no conversion.
 */
#include "engine/ui/text_marks.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"

namespace engine {

TextMarks& TextMarks::Make(const Text& text) {
  TextMarks& marks = SceneObject::Make("marks", &text.Object()).Add<TextMarks>();
  marks.SetRaycastTarget(false);
  // The same pivot gives both the same coordinates.
  marks.Rectangle().SetPlace({{0, 0}, {1, 1}, text.Rectangle().Place().pivot, {0, 0}, {0, 0}});
  return marks;
}

void TextMarks::Show(std::vector<Rect> value) {
  // Showing the same rectangles again doesn't rebuild the mesh.
  if (value == marks) return;
  marks = std::move(value);
  SetVerticesDirty();
}

void TextMarks::BuildMesh(UiMesh& mesh, const Rect&) const {
  // The place is ignored, as the marks already have their coordinates.
  for (const Rect& mark : marks) AddQuad(mesh, mark, {0, 0, 1, 1}, Color().ToBytes());
}

}  // namespace engine
