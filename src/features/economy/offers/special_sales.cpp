#include "features/economy/offers/special_sales.h"

#include "features/economy/offers/rules/special_shop_context.h"
#include "features/economy/offers/special_shop_dialog_view.h"
#include "master/look_up.h"
#include "pmaster/shop.pb.h"
#include "ui/dialogs/open_closable.h"

namespace economy {
namespace {

ShopItemPtr ItemOnSale(const pmaster::ShopSpecialSale& sale) {
  const auto row = master::Find<pmaster::ShopItem>(sale.shop_item_id());
  return row ? TryMakeShopItem(*row, std::make_shared<ShopUserData>(), proto::ShopSubCategory::SpecialSale, sale.id())
             : nullptr;
}

bool IsBuyable(const pmaster::ShopSpecialSale& sale) {
  const auto item = ItemOnSale(sale);
  const auto state = item ? item->CurrentPurchaseState() : ShopItemPurchaseState::Expired;
  return state == ShopItemPurchaseState::InStock || state == ShopItemPurchaseState::Free;
}

}  // namespace

engine::Task<> ShowSpecialSale(uint32_t saleId, scene::SceneNavigator navigator) {
  const auto sale = master::Find<pmaster::ShopSpecialSale>(saleId);
  const auto item = sale ? ItemOnSale(*sale) : nullptr;
  if (!item) co_return;
  const assets::AssetPath banner(std::to_string(sale->resource_id()));
  co_await ui::ShowClosable<SpecialShopDialogView>(
      [item, banner, navigator](auto& view) { view.Setup(item, banner, navigator); });
}

engine::Task<> OfferUnlockedSales(scene::SceneNavigator navigator) {
  auto& context = SpecialShopContext::Instance();
  if (context.SaleStageId() == 0) co_return;
  const std::vector<uint32_t> saleIds = context.ShopListIds();
  context.Update({}, 0);
  for (const uint32_t id : saleIds) {
    const auto sale = master::Find<pmaster::ShopSpecialSale>(id);
    if (sale && IsBuyable(*sale)) co_await ShowSpecialSale(id, navigator);
  }
}

}  // namespace economy
