/*
 * Formats seconds as minutes and seconds for a clock that counts down from a limit and for one
 * that counts up.
 */
#include "features/battle/stage/clock/battle_time_views.h"

#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "engine/values/rounding.h"

namespace battle {
namespace {

std::string MinutesAndSeconds(float seconds) {
  // Negative time is shown as 0:00, and fractions are cut off: 125.7 becomes 125 and then 2:05.
  const auto whole = engine::TruncateTo<int32_t>(std::max(seconds, 0.f));
  return engine::Format("{0}:{1:00}", whole / 60, whole % 60);
}

}  // namespace

void BattleBasicTimeLimitView::SetLimitTime(float seconds) {
  limitTimeSeconds = seconds;
  // Shows the full limit right away instead of waiting for the first update.
  UpdateTimeSeconds(0);
}

void BattleBasicTimeLimitView::UpdateTimeSeconds(float elapsed) {
  constexpr float kWarningSeconds = 30;
  const float remaining = limitTimeSeconds - elapsed;
  time->SetText(MinutesAndSeconds(std::ceil(remaining)));  // rounds up, so that 0:00 is the end
  // The colour depends on the unrounded time, so at 29.5 s the text is still 0:30 but already has
  // the warning colour.
  time->SetColor(engine::ThemeColor(remaining < kWarningSeconds ? "bad" : "heading"));
}

void BattleTimeElapsedView::UpdateTimeSeconds(float elapsed) { time->SetText(MinutesAndSeconds(elapsed)); }

}  // namespace battle
