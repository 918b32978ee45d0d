#include "features/economy/offers/rules/special_shop_context.h"

#include "app/stored_data/stored_context.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "proto/stored_data.pb.h"

namespace economy {

void SpecialShopContext::Update(std::vector<uint32_t> saleIds, uint32_t stageId) {
  shopIdsList = std::move(saleIds);
  saleStageId = stageId;
}

const std::vector<uint32_t>& SpecialShopContext::ShopListIds() {
  if (!shopIdsList.empty()) return shopIdsList;
  for (const auto& sale : RunningSpecialSales(app::StoredContext::Instance()))
    shopIdsList.push_back(sale->shop_special_sale_id());
  return shopIdsList;
}

}  // namespace economy
