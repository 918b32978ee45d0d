// The menu beside the selected object: attack, join, cheer, dismantle. It follows the war, and closes when no action is
// left.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/gvg/field/map_obj_builder.h"
#include "features/gvg/field/rules/field_actions.h"

namespace gvg {

class ActionButton : public engine::Component {
 public:
  void Initialize(MapObjBuilder& objects) { mapObjBuilder = objects; }
  // Returns false if the player can do nothing with the target, and sees no reason.
  bool Show(ActionTarget shown);
  void Hide();

 private:
  enum class Order { None, Attack, Join, BreakIn, Cheer, Dismantle };
  using Orders = std::array<Order, 2>;

  void Created() override;
  void LateUpdate() override;
  static Orders OrdersOf(eActionMenu menu);
  void ShowOrder(size_t index, Order order);
  void Execute(Order order);

  engine::RefList<engine::Button> buttons{this, "buttons", 2};
  engine::RefList<engine::Text> labels{this, "labels", 2};
  engine::Ref<engine::SceneObject> longTapGauge{this, "longTapGauge"};
  engine::Ref<engine::Image> longTapGaugeMask{this, "longTapGaugeMask"};
  engine::Weak<MapObjBuilder> mapObjBuilder;
  ActionTarget target;
  ActionOffer offer;
  double orderedAt = -1;
  rx::SerialDisposable backKey;  // closes the open menu
};

}  // namespace gvg
