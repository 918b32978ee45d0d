// A pack that pays out step by step, as the player logs in, advances or collects.

#pragma once

#include <string>
#include <vector>

#include "master/master_data.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class SpecialItemConfig;
}

namespace economy {

class ShopItem;

enum class ShopLimitedPackReceiveState { CanReceive, CannotReceive, Received };

struct ShopLimitedPackCondition {
  const pmaster::SpecialItemConfig* step;
  std::string conditionText;
  ShopLimitedPackReceiveState receiveState;
};

bool IsLimitedPack(const ShopItem& item);
// Whether the player has reached a step of a limited pack; false for other items.
bool IsStepReached(const app::StoredContext& stored, const pmaster::SpecialItemConfig& step);
// The steps of a pack, by number. Throws ArgumentError for an item that is no limited pack.
std::vector<ShopLimitedPackCondition> LimitedPackConditions(const ShopItem& item);

}  // namespace economy
