// The card of BonusDetailPopup. Equipment and runes have a button that leads to more.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "ui/dialogs/popup_view.h"

namespace common {

class BonusDetailPopupView : public ui::PopupView {
 public:
  void Setup(const Bonus& bonus, bool isShowQuantity);

 private:
  void Offer(engine::Button& button, bool isOffered, std::function<void()> open);
  std::function<void()> HideUntilCalled();
  void OpenTryOn(const Bonus& bonus);
  void OpenEquipmentDetail(const Bonus& bonus);
  void OpenRuneDetail(const Bonus& bonus);

  engine::Ref<BonusIconView> bonusIconView{this, "bonusIconView"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"};
  engine::Ref<engine::Button> tryingOnClothesButton{this, "tryingOnClothesButton"};
  engine::Ref<engine::Button> detailButton{this, "detailButton"};
  engine::Ref<engine::Button> runeDetailButton{this, "runeDetailButton"};
};

}  // namespace common
