// The coloured tag that names the category of a drawn piece.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/plate.h"
#include "engine/ui/text.h"
#include "features/items/equipment/rules/equipment_category.h"

namespace economy {

class GachaCategoryLabel : public engine::Plate {
 public:
  void Show(uint32_t category) {
    const auto label = items::EquipmentCategoryLabelSettings::Get(proto::EquipmentGroupCategory::Enum(category));
    Object().SetActive(label.has_value());
    if (!label) return;
    SetColor(label->color);
    categoryText->SetText(label->Name());
  }

 private:
  engine::Ref<engine::Text> categoryText{this, "categoryText"};
};

}  // namespace economy
