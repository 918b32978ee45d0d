/*
 * Links the player's stored records to the master tables: stored ids lead to equipment, job and
 * shop item rows, and stored progress is compared with stage ids. A missing record gives null or
 * 0, while IsStageCleared throws if the stage or its area can't be found. The two pack functions
 * share IsDailyPack and take the current time from the caller.
 */
#include "master/queries/owned.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/contents_queries.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/queries/contents.h"
#include "master/queries/stages.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/job.pb.h"
#include "pmaster/shop.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_reward.pb.h"
#include "proto/stored_data.pb.h"

namespace master {

using app::AppDateTime;

namespace {

// A purchased pack continues after its sale has ended.
bool IsDailyPack(const puser::ShopItem& owned) {
  // Finds the item without a check of its sale period. An item id that the table lacks counts as
  // no daily pack.
  const auto item = Find<pmaster::ShopItem>(owned.shop_item_id());
  return item && item->type() == proto::ShopItemType::SpecialDailyPack;
}

}  // namespace

RowPtr<pmaster::Equipment> FindMaster(const app::StoredContext& stored, uint64_t equipmentId) {
  // The id of the player's piece leads to its stored record, and the record's equipment_id to the
  // master row that all such pieces share.
  const auto equipment = app::FindRecord(stored.Get<proto::StoredEquipment>(), equipmentId);
  return equipment ? Find<pmaster::Equipment>(equipment->equipment_id()) : nullptr;
}

RowPtr<pmaster::Job> CurrentJobMaster(const app::StoredContext& stored) {
  const auto player = stored.Get<puser::Player>();
  return player ? Find<pmaster::Job>(player->job_id()) : nullptr;
}

uint32_t LastClearedStageId(const app::StoredContext& stored, uint32_t contentsId) {
  const auto progress = app::FindContents(stored, contentsId);
  return progress ? progress->stage_id() : 0;
}

uint32_t LastClearedStoryStageId(const app::StoredContext& stored) {
  const auto story = ContentsMaster::FindInPeriodByType(proto::ContentsType::Story);
  return story ? LastClearedStageId(stored, story->id()) : 0;
}

bool IsStageCleared(const app::StoredContext& stored, uint32_t stageId) {
  const auto stage = Find<pmaster::Stage>(stageId);
  if (!stage) throw engine::ArgumentError(engine::Format("Stage not found. stage id:{0}", stageId), "stageId");
  const auto area = FindArea(*stage);
  if (!area)
    throw engine::ArgumentError(engine::Format("Area not found. area id:{0} stage id:{1}", stage->area_id(), stageId),
                                "stageId");
  // Relies on stage ids that rise in playing order within a content: with 105 as the last cleared
  // stage, 103 counts as cleared and 106 doesn't. Without progress the last id is 0, so no stage
  // with a nonzero id passes.
  return stageId <= LastClearedStageId(stored, area->contents_id());
}

std::vector<std::shared_ptr<const puser::ShopItem>> GetSpecialDailyPacksWithoutExpiredItem(
    const app::StoredContext& stored, engine::DateTime now) {
  std::vector<std::shared_ptr<const puser::ShopItem>> packs;
  for (const auto& [id, item] : stored.Get<proto::StoredShopItem>())
    if (IsDailyPack(*item) && AppDateTime::IsBefore(now, item->expired_at())) packs.push_back(item);
  return packs;
}

bool CanReceiveReward(const puser::ShopItem& pack, engine::DateTime now) {
  if (IsDailyPack(pack)) {
    const auto last = AppDateTime::TryParseDateTime(pack.purchased_at());
    // Compares calendar days, not elapsed hours: a stored time of 23:50 allows the reward at 00:10
    // on the next day. A time that can't be parsed allows it too. Expiry isn't checked here.
    return !last || last->Date() != now.Date();
  }
  engine::LogError(engine::Format("shop_item_id({0}) is not SpecialDailyPack.", pack.shop_item_id()));
  return false;
}

}  // namespace master
