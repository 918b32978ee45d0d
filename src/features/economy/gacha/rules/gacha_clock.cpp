/*
 * Samples the server time on each frame update and turns it into two signals, one for a changed
 * second and one for a new game day. A jump over several seconds emits once.
 */
#include "features/economy/gacha/rules/gacha_clock.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "engine/loop/frame_loop.h"

namespace economy {

GachaClock::GachaClock() : previous(app::AppDateTime::Now()) {
  subscriptions << engine::FrameLoop::Current().Every(engine::Phase::Update, [this] { Sample(); });
}

void GachaClock::Sample() {
  const auto now = app::AppDateTime::Now();
  if (app::AppDateTime::ToUnixTime(now) == app::AppDateTime::ToUnixTime(previous)) return;
  // Stored before the signals go out, so the new time is already in place when subscribers run.
  const auto before = std::exchange(previous, now);
  seconds.OnNext({});
  // Going back in time counts as a new day even within the same one.
  if (before > now || !app::IsSameAppdate(before, now)) days.OnNext({});
}

}  // namespace economy
