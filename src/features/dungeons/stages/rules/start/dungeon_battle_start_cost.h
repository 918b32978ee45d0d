// For modes that spend an item on each battle instead of counting tries.

#pragma once

#include "features/dungeons/stages/rules/start/dungeon_challenge_rights.h"
#include "features/items/inventory/rules/master_item.h"

namespace dungeons {

// The price of a battle or of a skip in items, and how many the player holds.
class DungeonBattleStartCost {
 public:
  DungeonBattleStartCost() = default;  // free
  // ArgumentError for an item that the master data lacks.
  DungeonBattleStartCost(uint32_t itemId, uint32_t requiredQuantity);
  // The stage's row of the contents resources; free without one. ArgumentError for a price in anything but items.
  static DungeonBattleStartCost Find(uint32_t contentsResourceId, uint32_t stageId);

  engine::Checked<const items::MasterItem> Item() const { return item; }  // null when free
  uint32_t RequiredQuantity() const { return requiredQuantity; }
  bool IsFree() const { return requiredQuantity == 0; }

  uint32_t Quantity() const;
  bool HasQuantity() const { return Quantity() >= requiredQuantity; }
  rx::Observable<uint32_t> CurrentQuantityObservable() const;  // now, then its changes

 private:
  engine::Checked<const items::MasterItem> item;
  uint32_t requiredQuantity = 0;
};

// Counts as many tries as the held items pay for.
class DungeonChallengeRightsByContentsResource : public DungeonChallengeRights {
 public:
  DungeonChallengeRightsByContentsResource(const app::StoredContext& stored, const pmaster::Contents& contents,
                                           const pmaster::Stage& stage);

  int32_t CurrentCount() const override;
  std::shared_ptr<const DungeonBattleStartCost> GetStartCost() const override { return cost; }
  bool IsCostFree() const override { return cost->IsFree(); }

 private:
  std::shared_ptr<const DungeonBattleStartCost> cost;
};

}  // namespace dungeons
