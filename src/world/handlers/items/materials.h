// Common functions of the blacksmith's handlers: for the base, and for the materials that a request names.

#pragma once

#include "proto/enum_battle.pb.h"
#include "world/belongings.h"

namespace pmaster {
class Item;
}  // namespace pmaster

namespace world {

puser::Equipment& OwnedEquipment(Request& request, uint64_t id);
// Like TakeEquipment, but never the base itself or a piece with runes.
puser::Equipment TakeMaterial(Request& request, uint64_t id, const puser::Equipment& base);

struct ItemAmount {
  const pmaster::Item* item;
  uint32_t quantity;
};
using ItemAmounts = std::vector<ItemAmount>;

// From two repeated fields, without the quantities of 0.
ItemAmounts ReadItemAmounts(const Form& form, std::string_view idField = "item_id",
                            std::string_view quantityField = "item_quantity");
uint64_t TotalQuantity(const ItemAmounts& amounts);
bool Holds(Request& request, const ItemAmounts& amounts);
void TakeItems(Request& request, const ItemAmounts& amounts);

using Campaign = proto::BoostSourceMain;
// As many coins as the player's boosts leave of the price.
void PayCoins(Request& request, Campaign::Enum campaign, uint32_t price);

}  // namespace world
