// How full a storage is: "38 / 100".

#pragma once

#include "app/text/number_text.h"
#include "engine/scene/component.h"
#include "engine/ui/text.h"

namespace items {

class InventoryPossessionView : public engine::Component {
 public:
  void SetUsedCapacity(int64_t used) { usedCapacityText->SetText(app::ToCommaString(used)); }
  void SetMaxCapacity(int64_t max) { maxCapacityText->SetText("/ " + app::ToCommaString(max)); }

 private:
  engine::Ref<engine::Text> usedCapacityText{this, "usedCapacityText"}, maxCapacityText{this, "maxCapacityText"};
};

}  // namespace items
