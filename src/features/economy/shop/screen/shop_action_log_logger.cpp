#include "features/economy/shop/screen/shop_action_log_logger.h"

#include "scene/action_logs/action_log.h"

namespace economy {

using scene::ActionLog;

void ShopActionLogLogger::TabTap(uint32_t shopId) {
  if (shopIdSet.insert(shopId).second) ActionLog::Send(ActionLog::CreateShopTabTap(shopId));
}

void ShopActionLogLogger::ItemTap(uint32_t shopItemId, bool fromBanner) {
  if (shopItemIdSet.insert(shopItemId).second) ActionLog::Send(ActionLog::CreateShopItemTap(shopItemId, fromBanner));
}

}  // namespace economy
