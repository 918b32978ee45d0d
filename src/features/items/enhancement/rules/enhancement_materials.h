// The three material slots of an enhancement try. A try takes the normal or the blessing material, and may add a boost.
//
// A slot shows one item but stands for all owned items of its kind that suit the base: the need is paid from the shown
// item first, then from the others.

#pragma once

#include <array>
#include <optional>
#include <vector>

#include "features/items/blacksmith/rules/item_selection.h"
#include "master/master_data.h"
#include "net/api/item_quantity.h"
#include "puser/equipment.pb.h"

namespace pmaster {
class Item;
}  // namespace pmaster

namespace items {

enum class EnhancementSlot { Normal, Blessing, Boost };
inline constexpr std::array kEnhancementSlots{EnhancementSlot::Normal, EnhancementSlot::Blessing,
                                              EnhancementSlot::Boost};

// The slot of an item that suits the base; none for any other item.
std::optional<EnhancementSlot> EnhancementSlotOf(const pmaster::Item& item, const puser::Equipment& base);
uint32_t RequiredQuantity(EnhancementSlot slot, const puser::Equipment& base);  // for one try

class EnhancementMaterials {
 public:
  struct Slot {
    master::RowPtr<pmaster::Item> item;
    uint32_t available = 0, need = 0;
    bool isChosen = false;

    bool CanChoose() const { return need != 0 && available >= need; }
  };
  using Payment = std::vector<net::ItemQuantity>;

  // Reads the owned items again. A slot keeps its item while it is owned, and stays chosen while it can be.
  void Load(const puser::Equipment& base);

  const Slot& operator[](EnhancementSlot slot) const { return slots[static_cast<size_t>(slot)]; }
  bool IsReady() const;            // the normal or the blessing slot is chosen
  bool CheckValidEnhance() const;  // one of them can be chosen

  // Both return whether the slot is chosen afterwards.
  bool Toggle(EnhancementSlot slot);
  bool ItemSelect(const pmaster::Item& item);  // toggles the slot that shows it, or puts it into its slot

  // The price of one try.
  Payment GetMaterialItems() const;
  Payment GetBoostMaterialItems() const { return PaymentOf(EnhancementSlot::Boost); }
  ItemQuantities AllItems() const;

 private:
  Slot& At(EnhancementSlot slot) { return slots[static_cast<size_t>(slot)]; }
  void Refill(EnhancementSlot slot, master::RowPtr<pmaster::Item> item);
  bool Choose(EnhancementSlot slot, bool isChosen);
  Payment PaymentOf(EnhancementSlot slot) const;

  puser::Equipment base;
  std::array<Slot, kEnhancementSlots.size()> slots;
};

}  // namespace items
