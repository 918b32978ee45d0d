#include "master/queries/owned.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/queries/equipment.h"
#include "master/queries/jobs.h"
#include "master/queries/shops.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_reward.pb.h"
#include "proto/stored_data.pb.h"

namespace master {

using app::AppDateTime;

namespace {

// A pack that was bought runs on when its sale has ended.
bool IsDailyPack(const puser::ShopItem& owned) {
  const auto item = ShopItemMaster::FindByShopItemId(owned.shop_item_id());
  return item && item->type() == proto::ShopItemType::SpecialDailyPack;
}

}  // namespace

RowPtr<pmaster::Equipment> FindMaster(const app::StoredContext& stored, uint64_t equipmentId) {
  const auto equipment = app::FindRecord(stored.Get<proto::StoredEquipment>(), equipmentId);
  return equipment ? EquipmentMaster::FindById(equipment->equipment_id()) : nullptr;
}

RowPtr<pmaster::Job> CurrentJobMaster(const app::StoredContext& stored) {
  const auto player = stored.Get<puser::Player>();
  return player ? JobMaster::FindById(player->job_id()) : nullptr;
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
    return !last || last->Date() != now.Date();
  }
  engine::LogError(engine::Format("shop_item_id({0}) is not SpecialDailyPack.", pack.shop_item_id()));
  return false;
}

}  // namespace master
