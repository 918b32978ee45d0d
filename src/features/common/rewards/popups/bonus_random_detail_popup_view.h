// A random or choice box with all that it may contain.

#pragma once

#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace common {

class BonusRandomDetailPopupView : public ui::InformationDialogView {
 public:
  void Setup(const Bonus& box, bool isShowQuantity);

 private:
  engine::Ref<engine::Button> maskButton{this, "maskButton"};
  engine::Ref<BonusIconView> bonusIconView{this, "bonusIconView"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"};
  engine::Ref<engine::Text> titleScrollviewText{this, "titleScrollviewText"};
  engine::Ref<ui::VerticalScrollView> randomScrollView{this, "randomScrollView"};
};

}  // namespace common
