/*
 * Derives the comeback timer and countdown from the expiry text in the player's stored record.
 * Without a player or a readable text the end is the default DateTime, which counts as already
 * over.
 */
#include "features/dungeons/modes/rules/comeback_time.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "puser/player.pb.h"

namespace dungeons {

namespace {

engine::DateTime End() {
  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  return app::AppDateTime::TryParseDateTime(player ? player->come_back_expired_at() : "").value_or(engine::DateTime());
}

}  // namespace

DungeonTimer ComebackTime::Timer() {
  const auto end = End();
  // The minimum keeps the window from beginning after its end: an end of 10:00 read at 12:00 gives
  // 10:00 to 10:00, a window of no length.
  return DungeonTimer(std::vector<TimeWindow>{{std::min(app::AppDateTime::Now(), end), end}});
}

engine::TimeSpan ComebackTime::Remaining() { return std::max(End() - app::AppDateTime::Now(), engine::TimeSpan()); }

}  // namespace dungeons
