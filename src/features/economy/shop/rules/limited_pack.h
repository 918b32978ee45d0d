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
// Whether the player has come so far that a step pays; false for a step of another kind of item.
bool IsStepReached(const app::StoredContext& stored, const pmaster::SpecialItemConfig& step);
// By their numbers. Throws ArgumentError for an item that is no limited pack.
std::vector<ShopLimitedPackCondition> LimitedPackConditions(const ShopItem& item);

}  // namespace economy
