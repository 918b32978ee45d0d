/*
 * Turns a single-slot rune change into the whole-array form that the API expects.
 */
#include "features/items/equipment/requests/rune_requests.h"

#include "engine/errors.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "net/api/equipment_api.h"

namespace items {
namespace {

// Every other slot keeps its zero value: slot 2 with rune 50 gives {0, 0, 50, 0, 0, 0, 0}, and
// detaching sends one true among falses.
template <class T>
std::array<T, kRuneSlotCount> OnlyAt(int slot, T value) {
  if (slot < 0 || slot >= kRuneSlotCount) throw engine::ArgumentOutOfRange("slot");
  std::array<T, kRuneSlotCount> slots{};
  slots[slot] = value;
  return slots;
}

}  // namespace

net::Call<proto::Nocontent> RuneAttachAPI(uint64_t equipmentId, uint64_t runeId, int slot) {
  return net::EquipmentApi::RuneAttach(equipmentId, OnlyAt(slot, runeId));
}

net::Call<proto::Nocontent> RuneDetachAPI(uint64_t equipmentId, int slot) {
  return net::EquipmentApi::RuneDetach(equipmentId, OnlyAt(slot, true));
}

}  // namespace items
