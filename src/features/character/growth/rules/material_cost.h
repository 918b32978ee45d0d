// The items that a step of growth takes, and what the player has to pay with.

#pragma once

#include <cstdint>
#include <functional>
#include <vector>

namespace app {
class StoredContext;
}

namespace character {

struct MaterialCost {
  uint32_t itemId = 0, count = 0;
  bool operator==(const MaterialCost&) const = default;
};
using MaterialCosts = std::vector<MaterialCost>;

struct Holdings {
  static Holdings Of(const app::StoredContext& stored);
  bool Covers(const MaterialCosts& costs) const;

  std::function<uint64_t(uint32_t itemId)> quantity;
  uint64_t dodo = 0;
};

}  // namespace character
