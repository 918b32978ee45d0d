// Attaching, extracting, refining and selling runes. A rarity-up never fails here.

#include "master/queries/runes.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/runes/rules/rune_mounting.h"
#include "features/items/runes/rules/rune_rarity_up.h"
#include "master/look_up.h"
#include "master/queries/equipment.h"
#include "pmaster/rune.pb.h"
#include "world/handlers/items/materials.h"
#include "world/routes.h"

namespace world {
namespace {

constexpr std::array kRuneFields{"rune1", "rune2", "rune3", "rune4", "rune5", "rune6", "rune_ex"};

puser::Rune& OwnedRune(Request& request, uint64_t id) { return Owned(*request.Data().mutable_rune(), id); }
const pmaster::Rune& KindOf(const puser::Rune& rune) { return Existing(master::Find<pmaster::Rune>(rune.rune_id())); }

void SetRuneSlot(puser::Equipment& piece, int slot, uint64_t runeId) {
  using Piece = puser::Equipment;
  constexpr std::array kSetSlot{&Piece::set_rune1, &Piece::set_rune2, &Piece::set_rune3,  &Piece::set_rune4,
                                &Piece::set_rune5, &Piece::set_rune6, &Piece::set_rune_ex};
  std::invoke(kSetSlot[slot], piece, runeId);
}

// Takes the rune out of the slot. Returns the removal cost.
uint32_t EmptyRuneSlot(Request& request, puser::Equipment& piece, int slot) {
  puser::Rune& rune = OwnedRune(request, items::GetRuneId(piece, slot));
  rune.clear_is_equipped();
  SetRuneSlot(piece, slot, 0);
  return KindOf(rune).removal_cost();
}

void AttachRunes(Request& request) {
  puser::Equipment& piece = OwnedEquipment(request, request.Id("equipment_id"));
  const pmaster::Equipment& row = items::MasterOf(piece);
  for (int slot = 0; slot < items::kRuneSlotCount; ++slot) {
    const uint64_t id = request.Id(kRuneFields[slot]);
    if (id == 0) continue;
    puser::Rune& rune = OwnedRune(request, id);
    const auto types = master::RuneSlotMaster::FindById(master::GetRuneSlotIds(row)[slot]);
    Require(slot < items::RuneSlotNum(piece) && items::GetRuneId(piece, slot) == 0, "the slot is locked or filled");
    Require(!rune.is_equipped(), "the rune is attached already");
    Require(std::ranges::count(types, static_cast<proto::RuneType::Enum>(KindOf(rune).type())) > 0 &&
                items::RuneExtensions::IsValidatedEquippedExRune(KindOf(rune), row),
            "the rune doesn't fit the slot");
    rune.set_is_equipped(1);
    SetRuneSlot(piece, slot, id);
  }
}

template <bool kDetachesAll>
void DetachRunes(Request& request) {
  puser::Equipment& piece = OwnedEquipment(request, request.Id("equipment_id"));
  uint32_t price = 0;
  for (int slot = 0; slot < items::kRuneSlotCount; ++slot) {
    if (kDetachesAll ? items::GetRuneId(piece, slot) != 0 : request.Flag(kRuneFields[slot]))
      price += EmptyRuneSlot(request, piece, slot);
  }
  PayCoins(request, Campaign::RuneDetachCost, price);
}

void RaiseRuneRarity(Request& request) {
  const auto baseIds = request.Ids("rune_id"), materialIds = request.Ids("material_id");
  Require(!baseIds.empty(), "a rarity-up needs a base");
  const pmaster::Rune& kind = KindOf(OwnedRune(request, baseIds.front()));
  const auto& rarity = Existing(master::RuneRarityMaster::FindByRarity(kind.rarity()));
  Require(materialIds.size() == baseIds.size() * rarity.rarity_up_required_material_quantity(),
          "a rarity-up needs another number of materials");

  for (const uint64_t id : materialIds)
    Require(items::CanUseRarityUp(kind, KindOf(TakeRune(request, id))), "the material doesn't fit");
  for (const uint64_t id : baseIds) {
    puser::Rune& rune = OwnedRune(request, id);
    Require(rune.rune_id() == kind.id(), "the bases are of several kinds");
    rune.set_rune_id(Existing(items::NextRarityOf(kind)).id());
  }
  PayCoins(request, Campaign::RuneRarityUpCost, static_cast<uint32_t>(baseIds.size()) * rarity.rarity_up_cost());
}

// Sells loose runes, or runes attached to one piece of equipment.
void SellRunes(Request& request) {
  const uint64_t holderId = request.Id("equipment_id");
  uint64_t coins = 0;
  for (const uint64_t id : request.Ids("rune_id")) {
    if (holderId != 0) {
      puser::Equipment& holder = OwnedEquipment(request, holderId);
      const auto slot = items::GetEquipRuneSlotIndex(holder, id);
      Require(slot.has_value(), "the rune is not attached to that piece");
      EmptyRuneSlot(request, holder, *slot);
    }
    coins += KindOf(TakeRune(request, id)).sell_price();
  }
  Grant(request, proto::RewardItemCategory::Dodo, coins);
}

const Routes runeRoutes = {{"/equipment/rune/attach", AttachRunes},
                           {"/equipment/rune/detach", DetachRunes<false>},
                           {"/equipment/rune/detach/all", DetachRunes<true>},
                           {"/rune/rarity/up", RaiseRuneRarity},
                           {"/rune/sell", SellRunes}};

}  // namespace
}  // namespace world
