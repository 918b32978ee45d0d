#include "features/economy/offers/special_sales.h"

#include "features/economy/offers/rules/special_shop_context.h"
#include "features/economy/offers/special_shop_dialog_view.h"
#include "master/master_cache.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"

namespace economy {
namespace {

ShopItemPtr ItemOnSale(const pmaster::ShopSpecialSale& sale) {
  const auto row = master::MasterCache::GetShopItemByShopItemId(sale.shop_item_id());
  if (!row) return nullptr;
  return TryMakeShopItem(*row, std::make_shared<ShopUserData>(), proto::ShopSubCategory::SpecialSale, sale.id());
}

bool IsBuyable(const pmaster::ShopSpecialSale& sale) {
  const auto item = ItemOnSale(sale);
  const auto state = item ? item->CurrentPurchaseState() : ShopItemPurchaseState::Expired;
  return state == ShopItemPurchaseState::InStock || state == ShopItemPurchaseState::Free;
}

}  // namespace

engine::Task<> ShowSpecialSale(uint32_t saleId, scene::SceneNavigator navigator) {
  const auto sale = master::MasterCache::GetShopSpecialSale(saleId);
  const auto item = sale ? ItemOnSale(*sale) : nullptr;
  if (!item) co_return;
  const assets::AssetPath banner(std::to_string(sale->resource_id()));
  ui::ClosableDialog<SpecialShopDialogView>::Builder builder(
      ui::ResidentView<SpecialShopDialogView>(),
      [item, banner, navigator](SpecialShopDialogView& view) { view.Setup(item, banner, navigator); });
  co_await ui::UntilClosed(builder.SetSpawner(ui::NoObjectPooling).BuildOnWindow());
}

engine::Task<> OfferUnlockedSales(scene::SceneNavigator navigator) {
  auto& context = SpecialShopContext::Instance();
  if (context.SaleStageId() == 0) co_return;
  const std::vector<uint32_t> saleIds = context.ShopListIds();
  context.Update({}, 0);
  for (const uint32_t id : saleIds) {
    const auto sale = master::MasterCache::GetShopSpecialSale(id);
    if (sale && IsBuyable(*sale)) co_await ShowSpecialSale(id, navigator);
  }
}

}  // namespace economy
