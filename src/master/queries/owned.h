// What the tables say about what the player has. Null when the player doesn't have it, or no table knows it.

#pragma once

#include "engine/values/date_time.h"
#include "master/master_data.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class Equipment;
class Job;
}  // namespace pmaster
namespace puser {
class ShopItem;
}

namespace master {

// By the number that the player's own piece has.
RowPtr<pmaster::Equipment> FindMaster(const app::StoredContext& stored, uint64_t equipmentId);
RowPtr<pmaster::Job> CurrentJobMaster(const app::StoredContext& stored);

// The player has cleared a content's stages up to this one; 0 for none.
uint32_t LastClearedStageId(const app::StoredContext& stored, uint32_t contentsId);
uint32_t LastClearedStoryStageId(const app::StoredContext& stored);  // of the story that is open now
// ArgumentError for a stage that no table knows, or that belongs to no area.
bool IsStageCleared(const app::StoredContext& stored, uint32_t stageId);

// Packs that give something every day for a while: those that still run, and whether today's share is still there.
std::vector<std::shared_ptr<const puser::ShopItem>> GetSpecialDailyPacksWithoutExpiredItem(
    const app::StoredContext& stored, engine::DateTime now);
bool CanReceiveReward(const puser::ShopItem& pack, engine::DateTime now);

}  // namespace master
