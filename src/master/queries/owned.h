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

// Packs that give something every day for a while: those that still run, and whether today's share is still there.
std::vector<std::shared_ptr<const puser::ShopItem>> GetSpecialDailyPacksWithoutExpiredItem(
    const app::StoredContext& stored, engine::DateTime now);
bool CanReceiveReward(const puser::ShopItem& pack, engine::DateTime now);

}  // namespace master
