#include "features/common/rewards/popups/item_detail_popup.h"

#include "features/common/rewards/popups/bonus_detail_popup_view.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/inventory/rules/master_item.h"
#include "master/queries/items.h"

namespace common {

rx::Disposable ItemDetailPopup::Create(engine::RectTransform& target, const items::MasterItem& master,
                                       uint32_t quantity) {
  const Bonus item = BonusFactory::Create({BonusType::Item, master.id, quantity});
  return ui::ShowPopup<BonusDetailPopupView>(
      target, [&](auto& view) { view.Setup(item, !::master::IsUseInfinite(master.row)); });
}

}  // namespace common
