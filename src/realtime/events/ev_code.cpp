/*
 * Checks an event code against the ranges reserved for the server.
 */
#include "realtime/events/ev_code.h"

#include <algorithm>

namespace realtime {

bool IsServerEvent(EvCode code) {
  // Both ends are inclusive, and unnamed codes in between count too, such as 54. A new code within
  // a range is reserved automatically.
  constexpr struct {
    EvCode first, last;
  } ranges[] = {
      {EvCode::BattleWaveStart, EvCode::BattleExit},
      {EvCode::IntrudeRequest, EvCode::IntrudeRequest},
      {EvCode::IntrudeJoin, EvCode::IntrudeJoin},
      {EvCode::MidwayStart, EvCode::MidwayStart},
      {EvCode::SkillActivate, EvCode::BreakRecoveryTimeSync},
      {EvCode::AppError, EvCode::AppError},
  };
  return std::ranges::any_of(ranges, [code](const auto& range) { return range.first <= code && code <= range.last; });
}

}  // namespace realtime
