#include "features/home/housing/rules/good_list.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "proto/stored_data.pb.h"

namespace home {

void RorizGoodListRepository::SetLastReceiveGoodTime(std::string_view date) {
  if (date.empty()) return;
  const auto opened =
      app::SaveData::Instance().GetData(app::SaveDataKey::RorizGoodListCheckDateTime, engine::DateTime());
  if (app::AppDateTime::IsBefore(opened, date)) isShowBadge = true;
}

void RorizGoodListRepository::UpdateDialogOpenDate() {
  app::SaveData::Instance().SetData(app::SaveDataKey::RorizGoodListCheckDateTime, app::AppDateTime::Now());
  isShowBadge = false;
}

SentGoods SentGoods::Today(const app::StoredContext& stored, uint64_t ownerId, engine::DateTime now) {
  SentGoods sent;
  for (const auto& [id, like] : stored.Get<proto::StoredRorizGoodHistory>()) {
    if (!app::IsSameAppdate(like->good_at(), now)) continue;
    ++sent.count;
    sent.includesOwner |= like->good_player_id() == ownerId;
  }
  return sent;
}

}  // namespace home
