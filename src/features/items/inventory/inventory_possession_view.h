// How many slots of an inventory are in use: "42 / 100".

#pragma once

#include "app/text/number_text.h"
#include "engine/ui/text.h"

namespace items {

class InventoryPossessionView : public engine::Component {
 public:
  void SetUsedCapacity(int64_t value) { usedCapacityText->SetText(app::ToCommaString(value)); }
  void SetMaxCapacity(int64_t value) { maxCapacityText->SetText(app::ToCommaString(value)); }

 private:
  engine::Ref<engine::Text> usedCapacityText{this, "usedCapacityText"}, maxCapacityText{this, "maxCapacityText"};
};

}  // namespace items
