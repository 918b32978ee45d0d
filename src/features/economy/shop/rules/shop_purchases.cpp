#include "features/economy/shop/rules/shop_purchases.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "master/master_cache.h"
#include "pmaster/shop.pb.h"
#include "proto/stored_data.pb.h"

namespace economy {

app::RecordPtr<puser::ShopItem> FindUserShopItem(const app::StoredContext& stored, uint32_t shopItemId) {
  return app::FindRecordIf(stored.Get<proto::StoredShopItem>(),
                           [shopItemId](const puser::ShopItem& item) { return item.shop_item_id() == shopItemId; });
}

std::vector<std::shared_ptr<const puser::ShopSpecialSale>> RunningSpecialSales(const app::StoredContext& stored) {
  std::vector<std::shared_ptr<const puser::ShopSpecialSale>> running;
  for (const auto& [key, sale] : stored.Get<proto::StoredShopSpecialSale>()) {
    if (app::AppDateTime::IsBefore(app::AppDateTime::Now(), sale->expired_at())) running.push_back(sale);
  }
  return running;
}

uint32_t GetSpecialSaleId(const app::StoredContext& stored, uint32_t shopItemId) {
  const auto offers = master::MasterCache::GetShopSpecialSaleByShopItemId(shopItemId);
  for (const auto& sale : RunningSpecialSales(stored)) {
    if (std::ranges::count(offers, sale->shop_special_sale_id(), &pmaster::ShopSpecialSale::id) > 0)
      return sale->shop_special_sale_id();
  }
  return 0;
}

uint32_t MostToBuy(const pmaster::ShopItem& item, uint32_t purchaseCount, uint32_t price, uint64_t held) {
  if (price == 0) return 0;
  const auto affordable = static_cast<uint32_t>(std::min<uint64_t>(held / price, kMaxBuyQuantity));
  if (item.limit_count() == 0) return affordable;
  return std::min(affordable, item.limit_count() - std::min(purchaseCount, item.limit_count()));
}

}  // namespace economy
