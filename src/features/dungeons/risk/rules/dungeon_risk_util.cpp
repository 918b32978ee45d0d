#include "features/dungeons/risk/rules/dungeon_risk_util.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "master/master_cache.h"
#include "master/queries/contents.h"
#include "master/queries/dungeons.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/stored_contents.pb.h"

namespace dungeons {

using engine::DateTime;

namespace {

// In the dungeons for one player the risk stays until a battle or an item changes it.
bool FallsWithTime(uint32_t areaId) {
  const auto area = master::MasterCache::GetArea(areaId);
  const auto contents = area ? master::FindContents(*area) : nullptr;
  return !contents || contents->type() == proto::ContentsType::RiskDungeon;
}

}  // namespace

DateTime DungeonRiskUtil::GetNextResetDateTime(const pmaster::RiskDungeonConfig& config, DateTime time) {
  constexpr int kResetHour = 4;
  const DateTime gameDay = time.AddHours(-kResetHour).Date().AddHours(kResetHour);
  if (config.reset_type() == proto::RiskDungeonResetType::Weekly) {
    const int daysSinceMonday = (static_cast<int>(gameDay.DayOfWeek()) + 6) % 7;
    return gameDay.AddDays(7 - daysSinceMonday);
  }
  if (config.reset_type() == proto::RiskDungeonResetType::Monthly)
    return gameDay.AddDays(DateTime::DaysInMonth(gameDay.Year(), gameDay.Month()) - gameDay.Day() + 1);
  return DateTime::Max();
}

uint32_t DungeonRiskUtil::GetStoredRisk(uint32_t areaId) {
  const auto record = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredContentsRiskDungeon>(), areaId);
  return record ? record->risk() : uint32_t{DungeonRiskConstant::MinRisk};
}

int32_t DungeonRiskUtil::GetDecreaseRisk(const pmaster::RiskDungeonConfig& config, DateTime lastUpdate) {
  const DateTime now = app::AppDateTime::Now();
  int32_t resets = 0;
  for (auto next = GetNextResetDateTime(config, lastUpdate); next < now; next = GetNextResetDateTime(config, next))
    ++resets;
  return resets * static_cast<int32_t>(config.risk_subtraction());
}

int32_t DungeonRiskUtil::GetDecreaseRisk(const puser::ContentsRiskDungeon& record) {
  const auto config = master::RiskDungeonMaster::FindRiskDungeonConfigByAreaId(record.area_id());
  const auto lastUpdate = app::AppDateTime::TryParseDateTime(record.last_updated_at());
  return config && lastUpdate && FallsWithTime(record.area_id()) ? GetDecreaseRisk(*config, *lastUpdate) : 0;
}

}  // namespace dungeons
