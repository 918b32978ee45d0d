// The sale of runes, loose or out of one piece of equipment.

#include "features/items/equipment/rules/equipment_slots.h"
#include "master/look_up.h"
#include "pmaster/rune.pb.h"
#include "world/handlers/items/materials.h"
#include "world/routes.h"

namespace world {
namespace {

void DetachForSale(Request& request, puser::Equipment& holder, uint64_t runeId) {
  using Piece = puser::Equipment;
  constexpr std::array kClearSlot{&Piece::clear_rune1, &Piece::clear_rune2, &Piece::clear_rune3,  &Piece::clear_rune4,
                                  &Piece::clear_rune5, &Piece::clear_rune6, &Piece::clear_rune_ex};
  const auto slot = items::GetEquipRuneSlotIndex(holder, runeId);
  Require(slot.has_value(), "the rune is not attached to that piece");
  std::invoke(kClearSlot[*slot], holder);
  Owned(*request.Data().mutable_rune(), runeId).clear_is_equipped();
}

void SellRunes(Request& request) {
  const uint64_t holderId = request.Id("equipment_id");
  uint64_t coins = 0;
  for (const uint64_t id : request.Ids("rune_id")) {
    if (holderId != 0) DetachForSale(request, OwnedEquipment(request, holderId), id);
    coins += Existing(master::FirstWith<&pmaster::Rune::id>(TakeRune(request, id).rune_id())).sell_price();
  }
  Grant(request, proto::RewardItemCategory::Dodo, coins);
}

const Routes runeSaleRoutes = {{"/rune/sell", SellRunes}};

}  // namespace
}  // namespace world
