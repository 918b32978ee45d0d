/*
 * Pairs an item id with a quantity, both zero by default.
 */
#pragma once

#include <cstdint>

namespace net {

struct ItemQuantity {
  uint32_t itemId = 0;
  uint32_t quantity = 0;
};

}  // namespace net
