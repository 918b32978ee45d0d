// One reward in the list of a choice box.

#pragma once

#include "engine/scene/scene_object.h"
#include "features/common/rewards/bonus_icon_view.h"

namespace items {

class SelectableBonusIconView : public engine::Component {
 public:
  // While nothing is chosen, every icon shows that it can be.
  void Show(const common::Bonus& bonus, bool isSelected, bool isSelectable) {
    bonusIconView->SetBonus(bonus);
    selectEffectObject->SetActive(isSelected);
    selectableEffectObject->SetActive(isSelectable);
  }
  rx::Observable<rx::Unit> ObserveClicked() const { return bonusIconView->OnTap(); }

 private:
  engine::Ref<common::BonusIconView> bonusIconView{this, "bonusIconView"};
  engine::Ref<engine::SceneObject> selectEffectObject{this, "selectEffectObject"};
  engine::Ref<engine::SceneObject> selectableEffectObject{this, "selectableEffectObject"};
};

}  // namespace items
