#include "features/battle/state/rules/status/life.h"

#include <algorithm>

#include "engine/text/format.h"

namespace battle {

float Life::DisplayRatio() const { return Max() < 1 ? 0 : static_cast<float>(Current()) / static_cast<float>(Max()); }

void Life::SetCurrent(int32_t value) {
  if (ServerValue() >= 1 && value == 0) isNoticePending = true;
  if (ServerValue() == 0 && value >= 1) isNoticePending = false;
  server = value;
}

void Life::SetMax(int32_t value) {
  if (value < ServerValue()) SetCurrent(value);
  if (value < Current()) WriteDisplay(value);
  max = value;
}

void Life::DisplayAdd(int32_t value) {
  WriteDisplay(std::min<int64_t>(int64_t{Current()} + value, Max()));
  OnDisplayStep(true);
}

void Life::DisplaySubtract(int32_t value) {
  const int32_t before = Current();
  WriteDisplay(std::max<int64_t>(0, int64_t{before} - value));
  OnDisplayStep(false);
  NoticeEmptied(before);
}

void Life::DisplaySync() {
  const int32_t before = Current();
  WriteDisplay(ServerValue());
  NoticeEmptied(before);
  OnDisplayStep(before < Current());
}

void Life::WriteDisplay(int64_t value) {
  const int32_t low = std::min(ServerValue(), Current());
  const int32_t high = std::max(ServerValue(), Current());
  display = static_cast<int32_t>(std::clamp<int64_t>(value, low, high));
}

void Life::NoticeEmptied(int32_t displayBefore) {
  if (Current() != 0) return;
  const bool wasPending = std::exchange(isNoticePending, false);
  if (wasPending && displayBefore == 0) emptiedAgain.OnNext({});
}

rx::Observable<rx::Unit> Life::ObserveValueChanged() const {
  return display.Observe().Skip(1).Merge(max.Observe().Skip(1)).AsUnit();
}

rx::Observable<rx::Unit> Life::ObserveEmpty() const {
  return display.Observe().Skip(1).Where([](int32_t value) { return value == 0; }).AsUnit();
}

rx::Observable<rx::Unit> Life::ObserveNotEmpty() const {
  return display.Observe()
      .Pairwise()
      .Where([](const auto& change) { return change.first == 0 && change.second > 0; })
      .AsUnit();
}

std::string Life::ToString() const { return engine::Format("{0}({1})/{2}", ServerValue(), Current(), Max()); }

rx::Observable<rx::Unit> LifeHp::ObserveDeath() const {
  return ObserveEmptied().Merge(heldDeath).Where([this](rx::Unit) { return !isDisapprovalDeath; });
}

void LifeHp::SetDisapprovalDeath(bool hold) {
  if (hold) {
    if (Current() != 0) isDisapprovalDeath = true;
    return;
  }
  const bool wasHeld = std::exchange(isDisapprovalDeath, false);
  if (wasHeld && Current() == 0) heldDeath.OnNext({});
}

BreakPoint::BreakPoint(int32_t current, int32_t max, float recoverTime, float currentRecoveryTime)
    : Life(current, max),
      breakRecoverTime(recoverTime),
      currentRecoveryTime(currentRecoveryTime > 0 ? currentRecoveryTime : 0.0f) {}

}  // namespace battle
