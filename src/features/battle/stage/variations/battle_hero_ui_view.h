// The panel of a hero battle, with the player's rights to its rewards and a button for buying another one.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace battle {

class BattleHeroUIView : public engine::Component {
 public:
  void SetActive(bool value) { Object().SetActive(value); }
  void SetCount(int value);
  void SetChargeCount(int remain, uint32_t limit);
  void SetPrice(uint32_t value, bool payable);
  void SetCanCharge(bool value) { chargeButton->SetInteractable(value); }
  rx::Observable<rx::Unit> ObserveChargeClicked() const { return chargeButton->ObserveClick(); }

 private:
  engine::Ref<engine::Text> count{this, "count"}, chargeRemain{this, "chargeRemain"}, price{this, "price"};
  engine::Ref<engine::SceneObject> priceRoot{this, "priceRoot"}, unpaidLabel{this, "unpaidLabel"};
  engine::Ref<engine::Button> chargeButton{this, "chargeButton"};
};

}  // namespace battle
