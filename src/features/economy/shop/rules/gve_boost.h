// A boost for the guild contest, on sale while a round is fought. An assault order acts for the whole guild: only its
// leaders can give it, and only a few times in a contest.

#pragma once

#include <string>

#include "engine/values/date_time.h"

namespace pmaster {
class Boost;
}

namespace economy {

class ShopItem;

struct GvEBoost {
  // Throws ArgumentError for other goods.
  explicit GvEBoost(const ShopItem& item);

  bool IsAssultOrder() const;
  uint32_t RemainingAssaultOrders() const;
  // The reason why the boost can't be bought now, as a text for the player; empty if it can.
  std::string Refusal() const;
  // The number of boosts that last until the round's end.
  uint32_t CountUntilRoundEnd() const;

  const ShopItem& item;
  const pmaster::Boost& boost;
  uint32_t maxAssultOrderCount;
  engine::DateTime runsUntil;  // the boost's end; now if it doesn't run
};

}  // namespace economy
