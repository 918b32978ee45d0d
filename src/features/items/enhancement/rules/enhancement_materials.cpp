/*
 * Keeps the three material slots of an enhancement try in step with the base and the owned items.
 * Load fills each slot through Refill, and player input arrives through Toggle or ItemSelect,
 * which both end in Choose. The payment methods then turn the chosen slots into item quantities.
 * Need, supply and payment all use the stored base, so Load must run before the rest and again
 * whenever the base or the owned items change.
 */
#include "features/items/enhancement/rules/enhancement_materials.h"

#include "features/items/blacksmith/rules/material_supply.h"
#include "features/items/enhancement/rules/enhancement.h"
#include "features/items/equipment/rules/equipment_materials.h"
#include "master/look_up.h"
#include "master/queries/items.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "proto/enum_item.pb.h"

namespace items {
namespace {

enum EnhancementMaterialRank : uint32_t { NormalRank = 1, BlessingRank = 2 };

master::Rows<pmaster::Item> ItemsOfKind(EnhancementSlot slot) {
  using master::ItemMaster;
  using Type = proto::ItemCategory;
  // Boost items are told apart by type alone, while normal and blessing materials share a type and
  // differ by rank.
  if (slot == EnhancementSlot::Boost) return ItemMaster::FindAllByType(Type::EquipmentEnhancementBoostMaterial);
  return ItemMaster::FindAllByTypeWithRank(Type::EquipmentEnhancementMaterial,
                                           slot == EnhancementSlot::Blessing ? BlessingRank : NormalRank);
}

// The supply count and the payment both draw on this list, so a slot can't count an item that it
// would not pay with.
master::List<pmaster::Item> SuitableItems(EnhancementSlot slot, const puser::Equipment& base) {
  return master::Where(ItemsOfKind(slot), [&base](const pmaster::Item& item) { return CanUseMaterial(item, base); });
}

}  // namespace

std::optional<EnhancementSlot> EnhancementSlotOf(const pmaster::Item& item, const puser::Equipment& base) {
  if (!CanUseMaterial(item, base)) return {};
  if (item.type() == proto::ItemCategory::EquipmentEnhancementBoostMaterial) return EnhancementSlot::Boost;
  if (item.type() != proto::ItemCategory::EquipmentEnhancementMaterial) return {};
  return item.rank() == BlessingRank ? EnhancementSlot::Blessing : EnhancementSlot::Normal;
}

uint32_t RequiredQuantity(EnhancementSlot slot, const puser::Equipment& base) {
  const auto rank = EnhancementRankOf(base);
  // Without a row the need is 0, and CanChoose then refuses the slot.
  if (!rank) return 0;
  if (slot != EnhancementSlot::Boost) return rank->required_material_quantity();
  // A full gauge already makes the try certain, so a boost would be wasted. The false passed here
  // has no effect, since the gauge ignores the boost.
  return EnhancementChance(base, false).gauge.IsFull() ? 0 : rank->required_boost_quantity();
}

void EnhancementMaterials::Load(const puser::Equipment& next) {
  // Must be set first: Refill reads the stored base for the need and for the suitable items.
  base = next;
  for (const auto slot : kEnhancementSlots) {
    const auto shown = At(slot).item;
    Refill(slot, shown && OwnedQuantity(shown->id()) > 0 ? shown : ProposedMaterial(SuitableItems(slot, base)));
  }
}

void EnhancementMaterials::Refill(EnhancementSlot slot, master::RowPtr<pmaster::Item> item) {
  Slot& filled = At(slot);
  filled.item = item;
  filled.need = RequiredQuantity(slot, base);
  filled.available = 0;
  // Adds up all suitable items, not just the shown one. With a need of 5, owning 2 of the shown
  // item and 3 of another makes the slot choosable.
  for (const auto& owned : TakeFromSupply(SuitableItems(slot, base), item ? item->id() : 0))
    filled.available += owned.quantity;
  // Can only withdraw a choice, never make one: a slot that can no longer pay is dropped, and one
  // that was not chosen stays so.
  filled.isChosen &= filled.CanChoose();
}

bool EnhancementMaterials::IsReady() const {
  // A boost alone is not enough for a try.
  return (*this)[EnhancementSlot::Normal].isChosen || (*this)[EnhancementSlot::Blessing].isChosen;
}

bool EnhancementMaterials::CheckValidEnhance() const {
  return (*this)[EnhancementSlot::Normal].CanChoose() || (*this)[EnhancementSlot::Blessing].CanChoose();
}

bool EnhancementMaterials::Toggle(EnhancementSlot slot) { return Choose(slot, !At(slot).isChosen); }

bool EnhancementMaterials::ItemSelect(const pmaster::Item& item) {
  const auto slot = EnhancementSlotOf(item, base);
  if (!slot) return false;
  // Compares row addresses, not ids, so the argument has to be the master table's own row.
  if (At(*slot).item == &item) return Toggle(*slot);
  Refill(*slot, &item);
  // Passes true instead of toggling, so swapping the item in a chosen slot keeps it chosen.
  return Choose(*slot, true);
}

bool EnhancementMaterials::Choose(EnhancementSlot slot, bool isChosen) {
  if (!At(slot).CanChoose()) return false;
  // Normal and blessing exclude each other, so both are cleared before one is set. The boost is
  // independent and survives a switch between them.
  if (slot != EnhancementSlot::Boost) {
    At(EnhancementSlot::Normal).isChosen = false;
    At(EnhancementSlot::Blessing).isChosen = false;
  }
  At(slot).isChosen = isChosen;
  return isChosen;
}

EnhancementMaterials::Payment EnhancementMaterials::GetMaterialItems() const {
  // With neither slot chosen this asks for the normal one, and PaymentOf answers with an empty
  // payment.
  return PaymentOf((*this)[EnhancementSlot::Blessing].isChosen ? EnhancementSlot::Blessing : EnhancementSlot::Normal);
}

ItemQuantities EnhancementMaterials::AllItems() const {
  ItemQuantities all;
  for (const auto slot : kEnhancementSlots) {
    // Plain assignment is enough across slots: they differ in type or rank, so no slot overwrites
    // another's entry.
    for (const auto& [id, quantity] : PaymentOf(slot)) all[id] = quantity;
  }
  return all;
}

EnhancementMaterials::Payment EnhancementMaterials::PaymentOf(EnhancementSlot slot) const {
  const Slot& paying = (*this)[slot];
  // Also protects the lines below from a slot that was never filled, whose item is null.
  if (!paying.isChosen) return {};
  return TakeFromSupply(SuitableItems(slot, base), paying.item->id(), paying.need);
}

}  // namespace items
