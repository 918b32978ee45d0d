// How many runes of each kind the player has chosen as material. Which ones they are is decided when they are sent.

#pragma once

#include "features/items/blacksmith/rules/item_selection.h"
#include "features/items/equipment/rules/owned_repositories.h"

namespace items {

// The piece that the rune is attached to, or 0.
uint64_t FindRuneHolderId(uint64_t runeId);

class BlacksmithRuneSelection {
 public:
  explicit BlacksmithRuneSelection(const LightweightRuneRepository& runes) : runes(runes) {}

  // Chooses nothing, and keeps that rune out of every choice from now on.
  void Reset(uint64_t baseRuneId);
  void Clear() { Reset(baseId); }
  void DropUnavailable();  // after the owned runes changed

  // By master id. Locked and attached runes don't count.
  uint32_t GetSelectableItemQuantity(uint32_t masterId) const { return Consumable(masterId).size(); }
  uint32_t SetItemQuantity(uint32_t masterId, uint32_t quantity);  // returns what it stored
  uint32_t GetItemQuantity(uint32_t masterId) const;
  uint32_t GetTotalQuantity() const;
  const ItemQuantities& Quantities() const { return quantities; }

  std::vector<uint64_t> GetSelectedRuneIds() const;  // of each kind the lowest levels
  rx::Observable<rx::Unit> ObserveSelection() const { return changed; }

 private:
  RuneList Consumable(uint32_t masterId) const;

  const LightweightRuneRepository& runes;
  uint64_t baseId = 0;
  ItemQuantities quantities;
  rx::Subject<rx::Unit> changed;
};

}  // namespace items
