// Rows, columns, grids and stacks that size their children by their content: what "@row", "@column", "@grid" and
// "@stack" make in a layout. A child's LayoutElement overrides its size, lets it grow or takes it out of the flow.

#pragma once

#include "engine/graphics/sprite.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/widget.h"

namespace engine {

enum class BoxFlow { Row, Column, Grid, Stack };

// Start is left or top. A child of a fixed size isn't stretched but centred.
enum class BoxAlign { Stretch, Start, Center, End };

struct BoxRules {
  BoxFlow flow = BoxFlow::Column;
  float gap = 0;
  Border padding = {};
  BoxAlign align = BoxAlign::Stretch;  // across the flow
  BoxAlign justify = BoxAlign::Start;  // along it, if no child grows
  int columns = 1;                     // of a grid; they are equally wide
};
// From the "@" keys of an object's layout.
void ReadValue(const Layout& layout, BoxRules& rules);

class Box final : public Widget, public LayoutController, public LayoutContent {
 public:
  const BoxRules& Rules() const { return rules; }
  void SetRules(const BoxRules& value);

  float PreferredSize(Axis axis) const override;
  void Arrange(Axis axis) override;

 protected:
  void Enabled() override { MarkForLayout(Object()); }

 private:
  Setting<BoxRules> rules{this, "rules"};
};

// What an object asks for: the size that its LayoutElement fixes, or else that of its box, text or picture.
float WantedSize(const SceneObject& object, Axis axis);

// Sets the size and the distance from the left or upper edge of the parent.
void PlaceFromEdge(RectTransform& rect, Axis axis, float distance, float size);

}  // namespace engine
