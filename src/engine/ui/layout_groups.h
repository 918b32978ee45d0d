// Components that arrange: rows and columns, rectangles as large as their content, and what an element asks for itself.

#pragma once

#include <optional>

#include "engine/ui/anchor.h"
#include "engine/ui/box.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/layout_values.h"
#include "engine/ui/widget.h"

namespace engine {

// What an object asks of the box or group that it stands in.
struct ElementRules {
  float width = -1, height = -1;  // instead of the size that it has; below zero they say nothing
  float minWidth = 0, minHeight = 0;
  // These are for a Box only.
  float grow = 0;                                // its share of the room along the flow
  std::optional<BoxAlign> align = std::nullopt;  // its own, across the flow
  bool isFloating = false;                       // keeps the place it has instead of taking part
  bool operator==(const ElementRules&) const = default;
};
// From the "@" keys of an object's layout.
void ReadValue(const Layout& layout, ElementRules& rules);

// Most objects of a screen have one, so it is small.
class LayoutElement final : public Widget {
 public:
  const ElementRules& Rules() const { return rules; }
  void SetRules(const ElementRules& value);

  float Preferred(Axis axis) const { return axis == Axis::Horizontal ? rules->width : rules->height; }
  void SetPreferredWidth(float value) { Change(&ElementRules::width, value); }
  void SetPreferredHeight(float value) { Change(&ElementRules::height, value); }
  float Min(Axis axis) const { return axis == Axis::Horizontal ? rules->minWidth : rules->minHeight; }
  void SetMinWidth(float value) { Change(&ElementRules::minWidth, value); }
  float Grow() const { return rules->grow; }
  bool IsFloating() const { return rules->isFloating; }
  void SetFloating(bool value) { Change(&ElementRules::isFloating, value); }

 private:
  template <class T>
  void Change(T ElementRules::* rule, T value) {
    ElementRules next = rules;
    next.*rule = value;
    SetRules(next);
  }

  Setting<ElementRules> rules{this, "rules"};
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
