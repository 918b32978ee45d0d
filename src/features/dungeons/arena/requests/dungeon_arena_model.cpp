/*
 * Brings together the arena's master rows, the season from the server and the player's arena data.
 * The constructor starts from the latest cached season reply, follows the stored user data and
 * looks up contents, area and stage, each step needing the one before. From these the model tells
 * whether a season is running, gathers the conditions for starting a battle and claims the daily
 * reward.
 */
#include "features/dungeons/arena/requests/dungeon_arena_model.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "master/queries/contents.h"
#include "master/queries/stages.h"
#include "net/api/ranking_api.h"
#include "net/cache_latest_api_result.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/nocontent.pb.h"

namespace dungeons {

DungeonArenaModel::DungeonArenaModel()
    : season(net::CacheLatestApiResult<proto::ArenaSeasonResponse>::Instance().Value()) {
  subscriptions << DungeonArenaUserData::Observe().Subscribe([this](const auto& value) { userData = value; });
  contents = master::ContentsMaster::FindInPeriodByType(uint32_t(DungeonType::Arena)).get();
  if (contents) area = master::FindArea(*contents).get();
  if (!area) return;
  const auto stages = master::FindStageList(*area);
  if (!stages.empty()) stage = stages.front();
}

engine::Task<> DungeonArenaModel::GetArenaSeason() { season = co_await net::ArenaApi::GetSeason(); }

bool DungeonArenaModel::IsInSeason() const {
  // An id of 0 stands for no current season, so the dates are read only past this check.
  if (!season || season->current_season().id() == 0) return false;
  const auto& current = season->current_season();
  return app::AppDateTime::IsInRange(app::AppDateTime::Now(), current.open_date(), current.close_date());
}

StartCheckPtr DungeonArenaModel::BattleStartCheck() const {
  // A stage is set only after its contents and area were found, so this one test also covers the
  // pointers to those two dereferenced below.
  if (!stage || !season) return nullptr;
  const auto& current = season->current_season();
  StartConditions conditions{
      .rights = std::make_shared<DungeonChallengeRights>(app::StoredContext::Instance(), *contents, *stage),
      .partyType = PlayableStageType::SingleOnly,
      .limitWeekday = DungeonLimitWeekday(area->weekday()),
      .currentSeasonId = current.id()};
  // Without a current season there are no dates to parse, so the timer keeps its default.
  if (current.id() != 0) {
    conditions.playableTimer = DungeonTimer({TimeWindow{app::AppDateTime::ParseDateTime(current.open_date()),
                                                        app::AppDateTime::ParseDateTime(current.close_date())}});
  }
  return std::make_shared<DungeonBattleStartCheck>(std::move(conditions));
}

engine::Task<std::optional<uint32_t>> DungeonArenaModel::ReceiveDailyReward() {
  const auto reply = co_await net::ArenaApi::ReceiveDailyReward();
  if (!net::ArenaApi::IsDailyRewardExpired(reply->error())) {
    co_return reply->stored_data().arena().daily_reward_received_point();
  }
  // The reward has expired, so the points held here drop to 0 and observers of userData learn of
  // it. This changes only the model's own value, which the next stored data replaces. The empty
  // result tells the caller that nothing was received.
  auto value = userData.Value();
  value.dailyArenaPoint = 0;
  userData = value;
  co_return std::nullopt;
}

}  // namespace dungeons
