// The result of an operation on one piece: the number that it raised, and the stats.

#pragma once

#include "features/items/blacksmith/list/inventory_material_icon_view.h"
#include "features/items/blacksmith/parts/status_rows.h"
#include "features/items/blacksmith/results/blacksmith_result_view.h"
#include "puser/equipment.pb.h"

namespace items {

struct EquipmentResult {
  std::string caption;
  puser::Equipment before, after;
  // The value that the operation is about. It counts up through them: {"+3", "+4", "+5"}.
  std::vector<std::string> numbers;
  PowerChange power = {};
  StatusRows firstRows = {};  // above the stats
  bool comparesStats = true;  // lists those that changed; otherwise all, as they are now
};

class EquipmentResultView : public BlacksmithResultView {
 public:
  engine::Task<> Play(EquipmentResult result);

 private:
  engine::Task<> CountTo(std::string number);

  engine::Ref<InventoryMaterialIconView> equipmentIcon{this, "equipmentIcon"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Text> beforeNumber{this, "beforeNumber"}, afterNumber{this, "afterNumber"};
  engine::Ref<BlacksmithResultStatusGroup> statusGroup{this, "statusGroup"};
  engine::Setting<float> stepSeconds{this, "stepSeconds", 0.35f};
};

}  // namespace items
