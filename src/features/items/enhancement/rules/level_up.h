// Calculates the result of a level-up, for one piece and for a batch.

#pragma once

#include "features/items/enhancement/rules/level_up_materials.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "puser/equipment.pb.h"

namespace items {

uint32_t LevelUpMaterialLimit();  // pieces and units of items together

struct LevelUpPreview {
  puser::Equipment after;
  uint32_t addedExp = 0;
  uint32_t remainingExp = 0;  // to the cap, after these materials
  uint32_t cost = 0;          // before campaigns
};
LevelUpPreview PreviewLevelUp(const puser::Equipment& base, std::span<const uint64_t> materialIds,
                              const ItemQuantities& items);

float ExpGaugeRatio(const puser::Equipment& equipment);  // 1 at the cap

// Whether the confirmation warns before this piece is consumed.
bool IsValuableMaterial(const puser::Equipment& material);

inline constexpr uint32_t kMaxBatchLevelUp = 10;

// The owned items that take all pieces to their caps. The pieces are of one category.
struct BatchLevelUpPlan {
  ItemQuantities items;
  bool isShort = false;  // the owned items don't suffice
  uint32_t cost = 0;     // before campaigns
};
BatchLevelUpPlan PlanBatchLevelUp(const EquipmentList& pieces);

}  // namespace items
