#include "features/home/housing/placement/housing_item_icon.h"

#include "engine/ui/rect_transform.h"
#include "features/common/icons/item_icon_view.h"
#include "features/common/rewards/popups/bonus_detail_popup.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"

namespace home {

rx::Disposable ShowHousingItem(common::ItemIconView& icon, const pmaster::Item& item) {
  icon.SetItemIconData(common::ItemIconData::From(item, 0, master::IsUseInfinite(item)));
  return icon.ObserveClicked().Subscribe([&icon, id = item.id()](auto) {
    const common::Bonus bonus = common::BonusFactory::Create({.type = common::BonusType::Item, .id = id});
    icon.Subscriptions() << common::BonusDetailPopup::Create(engine::RectTransform::Of(icon.Object()), bonus);
  });
}

}  // namespace home
