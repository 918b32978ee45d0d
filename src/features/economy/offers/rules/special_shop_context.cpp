#include "features/economy/offers/rules/special_shop_context.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "proto/stored_data.pb.h"

namespace economy {

void SpecialShopContext::Update(std::vector<uint32_t> saleIds, uint32_t stageId) {
  shopIdsList = std::move(saleIds);
  saleStageId = stageId;
}

void SpecialShopContext::Add(const std::vector<uint32_t>& saleIds, uint32_t stageId) {
  std::vector<uint32_t> all = saleStageId != 0 ? shopIdsList : std::vector<uint32_t>();
  for (const uint32_t id : saleIds) {
    if (std::ranges::count(all, id) == 0) all.push_back(id);
  }
  Update(std::move(all), stageId);
}

const std::vector<uint32_t>& SpecialShopContext::ShopListIds() {
  if (!shopIdsList.empty()) return shopIdsList;
  for (const auto& sale : RunningSpecialSales(app::StoredContext::Instance()))
    shopIdsList.push_back(sale->shop_special_sale_id());
  return shopIdsList;
}

}  // namespace economy
