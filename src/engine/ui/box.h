// A container that arranges its children in a row, column, grid or stack, by the size of their content. Layouts create
// it with "@row", "@column", "@grid" or "@stack". A child's LayoutElement can override its size, let it grow or exclude
// it.

#pragma once

#include "engine/graphics/sprite.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/widget.h"

namespace engine {

enum class BoxFlow { Row, Column, Grid, Stack };

// Start means left or top. With Stretch, a child of a fixed size is centred.
enum class BoxAlign { Stretch, Start, Center, End };

struct BoxRules {
  BoxFlow flow = BoxFlow::Column;
  float gap = 0;
  Border padding = {};
  BoxAlign align = BoxAlign::Stretch;  // perpendicular to the flow
  BoxAlign justify = BoxAlign::Start;  // along the flow, if no child grows
  int columns = 1;                     // for a grid, whose columns have equal widths
};
// Reads the rules from the "@" keys of an object's layout.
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

// Returns an object's preferred size: the fixed one in its LayoutElement, or that of its box, text or picture.
float WantedSize(const SceneObject& object, Axis axis);

// Sets the size on one axis, and the distance from the parent's left or upper edge.
void PlaceFromEdge(RectTransform& rect, Axis axis, float distance, float size);

}  // namespace engine
