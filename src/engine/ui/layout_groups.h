// Components that arrange: rows and columns, rectangles as large as their content, and what an element asks for itself.

#pragma once

#include <optional>

#include "engine/ui/anchor.h"
#include "engine/ui/box.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/layout_values.h"
#include "engine/ui/widget.h"

namespace engine {

// The size that its object gets in a group, instead of the one it has. Below zero it says nothing.
class LayoutElement : public Widget {
 public:
  float Preferred(Axis axis) const { return axis == Axis::Horizontal ? width : height; }
  void SetPreferredWidth(float value);
  void SetPreferredHeight(float value);
  // At least so wide.
  float Min(Axis axis) const { return axis == Axis::Horizontal ? minWidth : minHeight; }
  void SetMinWidth(float value);
  void SetMinHeight(float value);
  // Its part of what the others leave over.
  float Share(Axis axis) const { return axis == Axis::Horizontal ? shareOfWidth : shareOfHeight; }

  // These are for a Box only: its share of the room along the flow, its own alignment across it, and whether it
  // keeps the place it has instead of taking part.
  float Grow() const { return grow; }
  void SetGrow(float value) { Change(grow, value); }
  std::optional<BoxAlign> Align() const { return hasAlign ? std::optional(align.Get()) : std::nullopt; }
  void SetAlign(BoxAlign value);
  bool IsFloating() const { return floating; }
  void SetFloating(bool value);

 private:
  void Change(Setting<float>& setting, float value);

  Setting<float> width{this, "width", -1}, height{this, "height", -1};
  Setting<float> minWidth{this, "minWidth"}, minHeight{this, "minHeight"};
  Setting<float> shareOfWidth{this, "shareOfWidth"}, shareOfHeight{this, "shareOfHeight"};
  Setting<float> grow{this, "grow"};
  Setting<BoxAlign> align{this, "align"};
  Setting<bool> hasAlign{this, "hasAlign"}, floating{this, "floating"};
};

// Places its active children one after the other. They keep their sizes, unless a LayoutElement says otherwise.
class LayoutGroup : public Widget, public LayoutController, public LayoutContent {
 public:
  float Spacing() const { return spacing; }
  void SetSpacing(float value);
  const Border& Padding() const { return padding; }
  void SetPadding(const Border& value);
  void SetAlignment(Anchor value);

  float PreferredSize(Axis axis) const override;
  void Arrange(Axis axis) override;

 protected:
  explicit LayoutGroup(Axis direction) : direction(direction) {}
  void Enabled() override;
  void Disabled() override;

 private:
  const Axis direction;
  Setting<float> spacing{this, "spacing"};
  Setting<Border> padding{this, "padding"};
  Setting<Anchor> alignment{this, "alignment", Anchor::UpperLeft};
};

class HorizontalLayoutGroup : public LayoutGroup {
 public:
  HorizontalLayoutGroup() : LayoutGroup(Axis::Horizontal) {}
};

class VerticalLayoutGroup : public LayoutGroup {
 public:
  VerticalLayoutGroup() : LayoutGroup(Axis::Vertical) {}
};

// Makes its object as large as its text, picture or group.
class ContentSizeFitter : public Widget, public LayoutController {
 public:
  void SetFit(bool horizontal, bool vertical);
  void Fit(Axis axis) override;

 protected:
  void Enabled() override { MarkForLayout(Object()); }

 private:
  Setting<bool> horizontal{this, "horizontal", true};
  Setting<bool> vertical{this, "vertical", true};
};

}  // namespace engine
