#include "features/items/blacksmith/rules/material_supply.h"

#include <algorithm>

#include "features/items/blacksmith/rules/item_selection.h"
#include "pmaster/item.pb.h"

namespace items {

master::RowPtr<pmaster::Item> ProposedMaterial(const master::List<pmaster::Item>& suitable) {
  enum Speciality { ForOpponents, ForCategory, General };
  const auto specialityOf = [](const pmaster::Item* item) {
    if (item->sub_category() == 0) return General;
    return item->sub_category2() == 0 ? ForCategory : ForOpponents;
  };
  if (suitable.empty()) return nullptr;
  for (const auto speciality : {ForOpponents, ForCategory, General}) {
    const auto first = std::ranges::find(suitable, speciality, specialityOf);
    if (first != suitable.end() && OwnedQuantity((*first)->id()) > 0) return *first;
  }
  return std::ranges::max(suitable, {}, [](const auto* item) { return OwnedQuantity(item->id()); });
}

std::vector<net::ItemQuantity> TakeFromSupply(master::List<pmaster::Item> suitable, uint32_t firstItemId,
                                              uint32_t need) {
  std::erase_if(suitable, [](const auto* item) { return OwnedQuantity(item->id()) == 0; });
  std::ranges::stable_sort(suitable, std::greater(), [firstItemId](const pmaster::Item* item) {
    return std::tuple(item->id() == firstItemId, item->sub_category(), item->sub_category2());
  });
  if (suitable.empty() || suitable.front()->id() != firstItemId) return {};

  std::vector<net::ItemQuantity> taken;
  for (const auto* item : suitable) {
    if (need == 0) break;
    taken.push_back({item->id(), std::min(need, OwnedQuantity(item->id()))});
    need -= taken.back().quantity;
  }
  return taken;
}

}  // namespace items
