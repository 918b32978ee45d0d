// The pieces that a batch operation raised or made.

#pragma once

#include "features/items/blacksmith/list/possession_equipment.h"
#include "features/items/blacksmith/results/blacksmith_result_view.h"

namespace items {

class BlacksmithBatchLevelResultView : public BlacksmithResultView {
 public:
  engine::Task<> Play(const std::string& caption, const EquipmentList& pieces, PowerChange power = {});

 private:
  engine::Ref<InventoryIconListView> listView{this, "listView"};
  std::optional<MaterialIconList> icons;
};

}  // namespace items
