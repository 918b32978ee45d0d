#include "features/gvg/session/connection_health.h"

namespace gvg {
namespace {

constexpr int kDelayThresholdMillSec = 2000;
constexpr int kDelayCountToError = 5;
constexpr int kReturnTitleToError = 30;

}  // namespace

ConnectionHealth::Verdict ConnectionHealth::Check(int answeredPings, int roundTrip, bool isDisconnected) {
  if (answeredPings != lastRttCnt && roundTrip <= kDelayThresholdMillSec) {
    connectionDelayCnt = 0;
    lastRttCnt = answeredPings;
    return Verdict::Good;
  }
  ++connectionDelayCnt;
  if (isDisconnected || connectionDelayCnt > kReturnTitleToError) return Verdict::Lost;
  return connectionDelayCnt > kDelayCountToError ? Verdict::Slow : Verdict::Good;
}

}  // namespace gvg
