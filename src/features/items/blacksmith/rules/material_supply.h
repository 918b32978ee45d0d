// Paying a need from several items of one kind. `suitable` are those that suit the base, in the order of the table.

#pragma once

#include <cstdint>
#include <vector>

#include "master/master_data.h"
#include "net/api/item_quantity.h"

namespace pmaster {
class Item;
}  // namespace pmaster

namespace items {

// The most specialised owned item, so that general ones are saved for other pieces; otherwise the most plentiful.
master::RowPtr<pmaster::Item> ProposedMaterial(const master::List<pmaster::Item>& suitable);

// Up to `need` owned items: the first one, then the most specialised. None when the player lacks the first.
std::vector<net::ItemQuantity> TakeFromSupply(master::List<pmaster::Item> suitable, uint32_t firstItemId,
                                              uint32_t need = UINT32_MAX);

}  // namespace items
