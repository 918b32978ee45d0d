// Touches on the inventory screen, for journey tests, the gallery and benchmarks.

#pragma once

#include "app/stored_data/table_changes.h"
#include "engine/scene/scene_object.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "features/items/inventory/rules/inventory_model.h"
#include "journey/walker.h"
#include "pmaster/rune.pb.h"

namespace items {

// Touches the nth button below what is called `area`. Lists must not have been scrolled.
inline void TapNth(journey::Walker& player, const std::string& area, size_t index) {
  const auto find = [&]() -> engine::SceneObject* {
    const auto buttons =
        engine::simulation::FindVisible(area).GetAllInChildren<engine::Button>(engine::SceneObject::Which::ActiveOnly);
    return index < buttons.size() ? &buttons[index]->Object() : nullptr;
  };
  player.WaitUntil([&] { return find() && engine::simulation::FindTouchablePoint(*find()); }, area);
  engine::simulation::Press(*find());
  player.Settle();
}

// Opens the item's tab and touches its first stack.
inline void TapItem(journey::Walker& player, uint32_t id) {
  using enum InventoryCategory;
  constexpr InventoryCategory kTabs[] = {Breeding, Box, ConsumableItem, NonConsumableItem};
  constexpr const char* kLists[] = {"breedingList", "boxList", "consumableList", "nonConsumableList"};
  const auto tab = TabOf(*MasterItemRepository::Find(id)).value();
  const auto tabIndex = std::ranges::find(kTabs, tab) - kTabs;
  const auto stacks = InventoryModel(app::StoredContext::Instance()).SortedItems(tab);
  TapNth(player, "tabGroup", tabIndex);
  TapNth(player, kLists[tabIndex],
         std::ranges::find(stacks, id, [](const Item& item) { return item.master->id; }) - stacks.begin());
}

inline void TapRune(journey::Walker& player, uint32_t masterId) {
  const auto stacks = InventoryModel(app::StoredContext::Instance()).SortedRunes();
  TapNth(player, "tabGroup", 4);
  TapNth(player, "stackedRuneList",
         std::ranges::find(stacks, masterId, [](const auto& stack) { return stack.Master().id(); }) - stacks.begin());
}

}  // namespace items
