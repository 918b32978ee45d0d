#include "features/common/rewards/popups/bonus_detail_popup.h"

#include "features/common/rewards/popups/bonus_detail_popup_view.h"
#include "features/common/rewards/popups/bonus_random_detail_popup_view.h"
#include "pmaster/item.pb.h"
#include "ui/dialogs/open_closable.h"
#include "ui/sounds/in_build_se.h"

namespace common {

rx::Disposable BonusDetailPopup::Create(engine::RectTransform& target, const Bonus& bonus, bool isShowQuantity,
                                        bool isShowRandomDetail) {
  const auto setup = [=](auto& view) { view.Setup(bonus, isShowQuantity); };
  if (isShowRandomDetail && CheckRandomBox(bonus)) return ui::OpenClosable<BonusRandomDetailPopupView>(setup);
  ui::Play(ui::InBuildSe::SubMenuOpen);
  return ui::ShowPopup<BonusDetailPopupView>(target, setup);
}

bool BonusDetailPopup::CheckRandomBox(const Bonus& bonus) {
  if (!bonus.item) return false;
  return bonus.item->type() == proto::ItemCategory::RandomBox || bonus.item->type() == proto::ItemCategory::ChoiceBox;
}

}  // namespace common
