// The badges of the shop: for new goods, a free purchase, or a pack's reward that waits.

#pragma once

#include "engine/rx/observable.h"
#include "features/economy/shop/rules/shop.h"

namespace economy {

// When the player last looked at each tab, by shop id. The earliest moment: never.
struct ShopCheckDateTimes {
  static engine::DateTime Get(uint32_t shopId);
  static void Set(uint32_t shopId, engine::DateTime checkedAt);
  static rx::Observable<rx::Unit> ObserveChanged();
};

bool HasBadge(const ShopItem& item);
bool HasBadge(const ShopList& tab);

struct ShopUtil {
  // The main menu's badge: emits the state now, then each change. `clock` is the server's time.
  static rx::Observable<bool> ShopBadgeObservable(const rx::Observable<engine::DateTime>& clock);
  // The same for the guild's shop.
  static rx::Observable<bool> GuildShopBadgeObservable(const rx::Observable<engine::DateTime>& clock);
};

}  // namespace economy
