// The tabs of the blacksmith's sub-menus.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/items/blacksmith/rules/sub_menus.h"
#include "ui/buttons/badge_view.h"
#include "ui/lists/recycle_prefab.h"

namespace items {

class BlacksmithMenuTabView : public engine::Button {
 public:
  // A tab has exactly one of these. Unselectable alone blocks the press: a Locked tab can still be
  // pressed and differs from an Unselected one just by its lock icon.
  enum class State { Unselected, Selected, Unselectable, Locked };

  void Show(const BlacksmithTab& tab, State state, bool hasBadge);

 private:
  engine::Ref<engine::Text> label{this, "label"};
  engine::Ref<engine::SceneObject> selectedMark{this, "selectedMark"}, lockIconRoot{this, "lockIconRoot"};
  engine::Ref<ui::BadgeView> badgeView{this, "badgeView"};
};

class BlacksmithMenuView : public engine::Component {
 public:
  // Not const, because asking for an index that has no view yet creates one.
  BlacksmithMenuTabView& Tab(size_t index) { return tabs->GetOrCreate(index); }

 private:
  engine::Nested<ui::RecyclePrefab<BlacksmithMenuTabView>> tabs{this, "tabs"};
};

}  // namespace items
