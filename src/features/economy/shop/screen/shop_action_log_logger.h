// Tells the server which tabs and items the player looks at, each once in a visit.

#pragma once

#include <cstdint>
#include <set>

namespace economy {

class ShopActionLogLogger {
 public:
  void TabTap(uint32_t shopId);
  void ItemTap(uint32_t shopItemId, bool fromBanner);

 private:
  std::set<uint32_t> shopIdSet, shopItemIdSet;
};

}  // namespace economy
