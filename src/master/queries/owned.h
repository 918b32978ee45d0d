// Master data for things that the player owns. Null if the player doesn't own them or the tables lack them.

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

// `equipmentId` is the id of the player's own piece.
RowPtr<pmaster::Equipment> FindMaster(const app::StoredContext& stored, uint64_t equipmentId);
RowPtr<pmaster::Job> CurrentJobMaster(const app::StoredContext& stored);

// The last stage of a content that the player has cleared in order; 0 if there is none.
uint32_t LastClearedStageId(const app::StoredContext& stored, uint32_t contentsId);
uint32_t LastClearedStoryStageId(const app::StoredContext& stored);  // in the currently open story
// Throws ArgumentError for a stage that is missing or belongs to no area.
bool IsStageCleared(const app::StoredContext& stored, uint32_t stageId);

// Packs with a daily reward: those that haven't expired, and whether today's reward is still available.
std::vector<std::shared_ptr<const puser::ShopItem>> GetSpecialDailyPacksWithoutExpiredItem(
    const app::StoredContext& stored, engine::DateTime now);
bool CanReceiveReward(const puser::ShopItem& pack, engine::DateTime now);

}  // namespace master
