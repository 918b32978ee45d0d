#include "features/economy/shop/detail/shop_detail_normal_view.h"

#include "engine/scene/scene_object.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/boxes/box_detail_dialog.h"

namespace economy {

void ShopDetailNormalView::Started() {
  subscriptions << randomBoxDetailButton->ObserveClick().Subscribe(
      [this](auto) { contents = common::BoxDetailDialog::OpenRandomBoxEmissionRate(Item()->RandomBoxes()); });
  subscriptions << selectionBoxDetailButton->ObserveClick().Subscribe(
      [this](auto) { contents = common::BoxDetailDialog::OpenSelectionBoxDetail(Item()->SelectionBoxRewards()); });
}

void ShopDetailNormalView::Show(const ShopItem& shown) {
  if (std::exchange(isFilled, true)) return;
  common::ShowBonusList(*scrollView, shown.BonusList());
  const bool hasRandomBox = !shown.RandomBoxes().empty(), hasSelectionBox = !shown.SelectionBoxRewards().empty();
  boxDetailRoot->SetActive(hasRandomBox || hasSelectionBox);
  randomBoxDetailButton->Object().SetActive(hasRandomBox);
  selectionBoxDetailButton->Object().SetActive(hasSelectionBox);
}

}  // namespace economy
