// The steps by which a storage can still grow, and their price in orbs.

#pragma once

#include <algorithm>
#include <cstdint>

namespace items {

struct ExpansionOffer {
  uint32_t currentSlot = 0, maxSlot = 0;
  uint32_t unitOfExpansion = 0, unitOfCost = 0;  // slots and orbs for each step

  // The capacity may be above the limit, which shrinks with the VIP bonus.
  uint32_t StepsLeft() const {
    return unitOfExpansion == 0 || currentSlot >= maxSlot ? 0 : (maxSlot - currentSlot) / unitOfExpansion;
  }
  uint32_t MaxExpansionCount(uint32_t orbs) const {
    return unitOfCost == 0 ? 0 : std::min(orbs / unitOfCost, StepsLeft());
  }
  uint32_t SlotsAfter(uint32_t steps) const { return currentSlot + steps * unitOfExpansion; }
  uint32_t Cost(uint32_t steps) const { return steps * unitOfCost; }
};

}  // namespace items
