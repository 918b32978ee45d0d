#include "features/battle/commands/rules/possession_controller.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/names.h"

namespace battle {

void PossessionController::Invoke(float standbySeconds) {
  if (IsPlaying()) {
    throw engine::InvalidOperation(
        engine::Format("Abnormal release state. releaseState:{0}.", engine::EnumName(releaseState)));
  }
  releaseState = ReleaseState::Standby;
  remainSeconds = standbySeconds;
}

void PossessionController::Update(float dt) {
  constexpr float kRunningSeconds = 1.5f;
  if (!IsPlaying()) return;
  remainSeconds -= dt;
  if (remainSeconds > 0) return;
  if (releaseState == ReleaseState::Running) return Reset();
  releaseState = ReleaseState::Running;
  remainSeconds = kRunningSeconds;
  played.OnNext({});
}

void PossessionController::Reset() {
  releaseState = ReleaseState::None;
  completed.OnNext({});
}

}  // namespace battle
