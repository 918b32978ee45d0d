/*
 * Chooses the offer walls that are due now and keeps the records on which that choice rests. The
 * constructor loads three tables from the device's storage, clears the display history of an
 * earlier game day and takes due walls in order of priority until the daily limit is reached.
 * RecordDisplay changes the tables in memory only, so Save must follow for the records to survive.
 * The chosen list isn't recalculated after construction.
 */
#include "features/home/hub/rules/offer_wall_model.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/save_data/save_data_key.h"
#include "app/stored_data/player_queries.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "master/queries/owned.h"
#include "pmaster/advertising.pb.h"
#include "puser/player.pb.h"

namespace home {
namespace {

using app::AppDateTime;
using app::KeyValueStorage;
using app::SaveDataKey;

// The master data's condition types are compared with these values as numbers, from 0 to 8, so the
// order must stay and new conditions belong at the end.
enum WallCondition : uint32_t {
  kAlways,
  kTotalJobLevelAtMost,
  kTotalJobLevelAtLeast,
  kDaysPlayedBelow,
  kDaysPlayedAtLeast,
  kNotInGuild,
  kInGuild,
  kComeback,
  kStoryStageCleared,
};

engine::DateTime TimeOf(uint64_t unixSeconds) { return AppDateTime::FromUnixTime(int64_t(unixSeconds)); }

// Sorted by priority, then by opening date, both descending.
std::vector<const pmaster::OfferWall*> OpenWallsInOrder() {
  std::vector<const pmaster::OfferWall*> open;
  for (const auto* const wall : master::MasterRepository::Get<pmaster::OfferWall>()) {
    if (master::IsInPeriod(*wall)) open.push_back(wall);
  }
  // The id settles ties, so walls with equal priority and opening date keep a fixed order, the
  // higher id first.
  std::ranges::sort(open, std::greater(), [](const pmaster::OfferWall* wall) {
    return std::tuple(wall->priority(), AppDateTime::ParseDateTime(wall->open_date()), wall->id());
  });
  return open;
}

// Measures the time elapsed since the account was opened, not the number of game days on which the
// player was active.
int64_t DaysPlayed(const app::StoredContext& stored) {
  return (AppDateTime::Now() - AppDateTime::ParseDateTime(stored.Get<puser::Player>()->opened_at())).Days();
}

}  // namespace

OfferWallModel::OfferWallModel(bool joinedGuild, bool ignoreTodayShowCount)
    : joinedGuild(joinedGuild),
      displayed(KeyValueStorage::Load(SaveDataKey::OfferWallDateTimeOfDisplayed)),
      hiddenUntil(KeyValueStorage::Load(SaveDataKey::OfferWallDateTimeOfNonDisplay)),
      history(KeyValueStorage::Load(SaveDataKey::OfferWallDisplayHistory)) {
  const auto now = AppDateTime::Now();
  // The first entry dates the whole table: if it isn't from the current game day, all entries go
  // and the daily count restarts at 0.
  if (!history.empty() && !app::IsSameAppdate(TimeOf(history.begin()->second), now)) history.clear();

  const int limit = master::MasterUtil::GetConstantValue<int32_t>("offer_wall_lmit_value");
  const int shownToday = ignoreTodayShowCount ? 0 : int(history.size());
  for (const auto* const wall : OpenWallsInOrder()) {
    // Walls chosen now count towards the limit along with those already shown. With a limit of 5
    // and 3 shown today, at most 2 are chosen; if today's count is ignored, up to 5.
    if (shownToday + int(walls.size()) >= limit) break;
    if (IsDue(*wall, now)) walls.push_back(wall);
  }
}

// A wall is due only if both of its conditions hold, its interval has passed, the player hasn't
// hidden it, and its target is open to the player.
bool OfferWallModel::IsDue(const pmaster::OfferWall& wall, engine::DateTime now) const {
  if (!IsCheckCondition(wall, wall.conditions_type(), wall.conditions_value())) return false;
  if (!IsCheckCondition(wall, wall.conditions_type2(), wall.conditions_value2())) return false;

  const auto last = displayed.find(wall.id());
  // The interval is in hours, and 0 means no wait. With 24, a wall shown at 10:00 is still held
  // back at exactly 10:00 the next day and is due after that.
  if (wall.interval() != 0 && last != displayed.end() && now <= TimeOf(last->second).AddHours(wall.interval())) {
    return false;
  }
  const auto hidden = hiddenUntil.find(wall.id());
  if (hidden != hiddenUntil.end() && now <= TimeOf(hidden->second)) return false;
  // Walls that lead to a guild screen are kept from players without a guild, whatever their
  // conditions say.
  return joinedGuild || !wall.target_scene_name().starts_with("guild_");
}

// `value` matters only for the level, days and story conditions. An unknown type is logged and
// counts as not met, so such a wall stays out of the list.
bool OfferWallModel::IsCheckCondition(const pmaster::OfferWall& wall, uint32_t type, uint32_t value) const {
  const auto& stored = app::StoredContext::Instance();
  switch (type) {
    case kAlways:
      return true;
    case kTotalJobLevelAtMost:
      return app::GetTotalJobLevel(stored) <= value;
    case kTotalJobLevelAtLeast:
      return app::GetTotalJobLevel(stored) >= value;
    case kDaysPlayedBelow:
      return DaysPlayed(stored) < value;
    case kDaysPlayedAtLeast:
      return DaysPlayed(stored) >= value;
    case kNotInGuild:
      return !joinedGuild;
    case kInGuild:
      return joinedGuild;
    case kComeback:
      return app::IsComebackPlayer(stored);
    case kStoryStageCleared:
      return master::LastClearedStoryStageId(stored) >= value;
  }
  engine::LogError(
      engine::Format("Undefined conditions_type. offer_wall (id = {0}, conditions_type = {1})", wall.id(), type));
  return false;
}

void OfferWallModel::RecordDisplay(const pmaster::OfferWall& wall, bool hideToday) {
  const auto now = AppDateTime::Now();
  displayed[wall.id()] = AppDateTime::ToUnixTime(now);
  // The size serves as the next free number: 0, 1, 2 and so on. This works because entries of this
  // table are only added or cleared all together.
  history.emplace(history.size(), AppDateTime::ToUnixTime(now));
  if (!hideToday) return;

  const auto resetTime = master::MasterUtil::GetConstantValue<engine::TimeSpan>("offer_wall_view_reset_time");
  const auto reset = now.Date() + resetTime;
  // Hides the wall until the next reset. With a reset at 04:00, hiding it at 03:00 lasts until
  // 04:00 the same day, and hiding it at 10:00 until 04:00 the next day.
  hiddenUntil[wall.id()] = AppDateTime::ToUnixTime(now < reset ? reset : reset.AddDays(1));
}

void OfferWallModel::Save() {
  const auto open = OpenWallsInOrder();
  const auto isOver = [&](const auto& record) {
    return std::ranges::count(open, record.first, &pmaster::OfferWall::id) == 0;
  };
  // Only the tables keyed by wall id are pruned. The history is keyed by running number, so
  // comparing its keys with wall ids would drop the wrong entries.
  std::erase_if(displayed, isOver);
  std::erase_if(hiddenUntil, isOver);
  KeyValueStorage::Save(SaveDataKey::OfferWallDateTimeOfDisplayed, displayed);
  KeyValueStorage::Save(SaveDataKey::OfferWallDateTimeOfNonDisplay, hiddenUntil);
  KeyValueStorage::Save(SaveDataKey::OfferWallDisplayHistory, history);
}

}  // namespace home
