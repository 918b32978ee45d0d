<<<<<<< HEAD
// How full a storage is: "38 / 100".
=======
// How many slots of an inventory are in use: "42 / 100".
>>>>>>> icons

#pragma once

#include "app/text/number_text.h"
<<<<<<< HEAD
#include "engine/scene/component.h"
=======
>>>>>>> icons
#include "engine/ui/text.h"

namespace items {

class InventoryPossessionView : public engine::Component {
 public:
<<<<<<< HEAD
  void SetUsedCapacity(int64_t used) { usedCapacityText->SetText(app::ToCommaString(used)); }
  void SetMaxCapacity(int64_t max) { maxCapacityText->SetText("/ " + app::ToCommaString(max)); }
=======
  void SetUsedCapacity(int64_t value) { usedCapacityText->SetText(app::ToCommaString(value)); }
  void SetMaxCapacity(int64_t value) { maxCapacityText->SetText(app::ToCommaString(value)); }
>>>>>>> icons

 private:
  engine::Ref<engine::Text> usedCapacityText{this, "usedCapacityText"}, maxCapacityText{this, "maxCapacityText"};
};

}  // namespace items
