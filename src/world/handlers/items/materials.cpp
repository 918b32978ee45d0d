#include "world/handlers/items/materials.h"

#include "features/items/equipment/rules/equipment_slots.h"
#include "master/look_up.h"
#include "pmaster/item.pb.h"

namespace world {

puser::Equipment& OwnedEquipment(Request& request, uint64_t id) {
  return Owned(*request.Data().mutable_equipment(), id);
}

puser::Equipment TakeMaterial(Request& request, uint64_t id, const puser::Equipment& base) {
  Require(id != base.id(), "the base can't be its own material");
  Require(!items::AnyEquipRune(OwnedEquipment(request, id)), "the material has runes");
  return TakeEquipment(request, id);
}

ItemAmounts ReadItemAmounts(const Form& form, std::string_view idField, std::string_view quantityField) {
  const auto ids = form.Numbers(idField);
  const auto quantities = form.Numbers(quantityField);
  Require(ids.size() == quantities.size(), "each item needs a quantity");
  ItemAmounts amounts;
  for (size_t i = 0; i < ids.size(); ++i) {
    if (quantities[i] > 0) amounts.push_back({&Existing(master::Find<pmaster::Item>(ids[i])), quantities[i]});
  }
  return amounts;
}

uint64_t TotalQuantity(const ItemAmounts& amounts) {
  uint64_t total = 0;
  for (const auto& amount : amounts) total += amount.quantity;
  return total;
}

bool Holds(Request& request, const ItemAmounts& amounts) {
  const auto& owned = request.Data().item().list();
  return std::ranges::all_of(amounts, [&owned](const ItemAmount& amount) {
    const auto found = owned.find(amount.item->id());
    return found != owned.end() && found->second.quantity() >= amount.quantity;
  });
}

void TakeItems(Request& request, const ItemAmounts& amounts) {
  for (const auto& [item, quantity] : amounts) TakeItem(request, item->id(), quantity);
}

void PayCoins(Request& request, Campaign::Enum campaign, uint32_t price) {
  Pay(request, app::Currency::Dodo, Boosted(request, campaign, price));
}

}  // namespace world
