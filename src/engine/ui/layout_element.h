// An object's size requirements for the box that contains it, and a component that fits a rectangle to its content.

#pragma once

#include <limits>
#include <optional>

#include "engine/ui/anchor.h"
#include "engine/ui/box.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/layout_values.h"
#include "engine/ui/widget.h"

namespace engine {

struct ElementRules {
  float width = -1, height = -1;  // override the content's size unless negative
  float minWidth = 0, minHeight = 0;
  float maxHeight = std::numeric_limits<float>::infinity();
  float grow = 0;                                // share of the free space along the flow
  std::optional<BoxAlign> align = std::nullopt;  // overrides the box's alignment
  bool isFloating = false;                       // excluded from the arrangement
  bool operator==(const ElementRules&) const = default;
};
// Reads the rules from the "@" keys of an object's layout.
void ReadValue(const Layout& layout, ElementRules& rules);

// Kept small, as most objects of a screen have one.
class LayoutElement final : public Widget {
 public:
  const ElementRules& Rules() const { return rules; }
  void SetRules(const ElementRules& value);

  float Preferred(Axis axis) const { return axis == Axis::Horizontal ? rules->width : rules->height; }
  void SetPreferredWidth(float value) { Change(&ElementRules::width, value); }
  void SetPreferredHeight(float value) { Change(&ElementRules::height, value); }
  float Min(Axis axis) const { return axis == Axis::Horizontal ? rules->minWidth : rules->minHeight; }
  float MaxHeight() const { return rules->maxHeight; }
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

// Resizes its object to the size of its text, picture or box.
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
