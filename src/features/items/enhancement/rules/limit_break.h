// The price of a limit break: a number of copies of the piece or of limit-break items, in any mix, and coins.

#pragma once

#include <cstdint>

namespace pmaster {
class Item;
}  // namespace pmaster
namespace puser {
class Equipment;
}  // namespace puser

namespace items {

uint32_t LimitBreakRequiredCount(const puser::Equipment& base);  // for its next limit break
uint32_t LimitBreakCost();                                       // before campaigns

// Doesn't check whether the piece may be consumed; see PossessionModel::CanConsumable().
bool IsLimitBreakMaterial(const puser::Equipment& material, const puser::Equipment& base);
bool IsLimitBreakMaterial(const pmaster::Item& item, const puser::Equipment& base);
bool TakesEventItems(const puser::Equipment& base);

}  // namespace items
