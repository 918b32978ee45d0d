#include "features/social/lobby/rules/relief_point_util.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "master/master_util.h"
#include "proto/player.pb.h"
#include "proto/stored_service.pb.h"

namespace social {
namespace {

int ReliefConstant(std::string_view key, int usual) {
  return master::MasterUtil::GetConstantValue<int32_t>(key, usual);
}

const auto& ReliefSendings() { return app::StoredContext::Instance().Get<proto::StoredReliefPointSending>(); }

bool WasSentToday(const puser::ReliefPointSending& sending) {
  return app::IsSameAppdate(sending.sent_at(), app::AppDateTime::Now());
}

}  // namespace

int ReliefPointUtil::GetBeginnerReliefPoint() { return ReliefConstant("relief_point_add_battle_with_beginner", 1); }
int ReliefPointUtil::GetFirstClearPoint() { return ReliefConstant("relief_point_add_battle_first_clear", 10); }
int ReliefPointUtil::GetSentReliefPoint() { return ReliefConstant("relief_point_add_chat", 1); }
int ReliefPointUtil::GetDailyRelieLimit() { return ReliefConstant("relief_point_max_daily_send_count", 10); }

bool ReliefPointUtil::IsBeginner(const proto::PlayerDetail& player) {
  return std::ranges::all_of(player.jobs(), [](const puser::Job& job) { return master::IsBeginner(job.level()); });
}

int ReliefPointUtil::GetTodayRelieSent() {
  return static_cast<int>(
      std::ranges::count_if(ReliefSendings(), [](const auto& entry) { return WasSentToday(*entry.second); }));
}

bool ReliefPointUtil::IsTodayRelieSent(uint64_t playerId) {
  const auto sending = app::FindRecord(ReliefSendings(), playerId);
  return sending && WasSentToday(*sending);
}

}  // namespace social
