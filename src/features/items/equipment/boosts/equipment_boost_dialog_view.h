// Groups of boosts under a title: the view of both boost dialogs.

#pragma once

#include "engine/ui/plate.h"
#include "engine/ui/scroll_area.h"
#include "features/character/skills/passive_skill_detail_view.h"
#include "features/common/icons/equipment_icon_view.h"
#include "features/items/equipment/rules/equipment_boost.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/recycle_prefab.h"

namespace items {

struct EquipmentBoostGroup {
  std::string limitText = {};  // empty: not shown
  std::string label;           // a category or an area
  engine::Color labelColor;
  bool isNext = false, isGreyedOut = false;
  EquipmentBoostList boosts;
};

// A tap on its icon shows the piece at full growth.
class EquipmentBoostNodeView : public engine::Component {
 public:
  void Setup(const EquipmentBoost& boost);

 private:
  void Created() override;

  engine::Ref<common::EquipmentIconView> equipmentIcon{this, "equipmentIcon"};
  engine::Ref<character::PassiveSkillDetailView> detail{this, "detail"};
  engine::Ref<engine::Text> dateText{this, "dateText"};
  EquipmentPtr preview;
};

class EquipmentBoostGroupView : public engine::Component {
 public:
  void Setup(const EquipmentBoostGroup& group);

 private:
  engine::Ref<engine::Text> limitLevelLabel{this, "limitLevelLabel"}, categoryName{this, "categoryName"};
  engine::Ref<engine::Plate> categoryFrame{this, "categoryFrame"};
  engine::Ref<engine::SceneObject> nextLabel{this, "nextLabel"};
  engine::Nested<ui::RecyclePrefab<EquipmentBoostNodeView>> nodes{this, "nodes"};
};

class EquipmentBoostDialogView : public ui::InformationDialogView {
 public:
  void Setup(const std::string& title, bool isAtMax, const std::vector<EquipmentBoostGroup>& list);

 private:
  engine::Ref<engine::Text> titleLabel{this, "titleLabel"};
  engine::Ref<engine::SceneObject> equipmentBoostMaxLabel{this, "equipmentBoostMaxLabel"}, empty{this, "empty"};
  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  engine::Nested<ui::RecyclePrefab<EquipmentBoostGroupView>> groups{this, "groups"};
};

}  // namespace items
