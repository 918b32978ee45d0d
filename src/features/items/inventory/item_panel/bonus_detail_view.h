// Describes the reward chosen from a box. Equipment can be tried on, or seen in full.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace items {

class BonusDetailView : public engine::Component {
 public:
  void SetBonus(const common::Bonus& bonus);

 private:
  void Created() override;

  engine::Ref<common::BonusIconView> bonusIconView{this, "bonusIconView"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, descriptionText{this, "descriptionText"};
  engine::Ref<engine::Button> tryingOnClothesButton{this, "tryingOnClothesButton"}, detailButton{this, "detailButton"};
  EquipmentPtr equipment;
  rx::SerialDisposable dialog;
};

}  // namespace items
