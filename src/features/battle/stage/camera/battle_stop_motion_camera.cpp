/*
 * Frames one character for a limited time: the camera stands at an offset in the character's space
 * and looks at one of its effect nodes. Start only schedules the shot, which begins when the timer
 * fires. Update uses the target, which Stop clears, so it must be called only while
 * IsStopMotionCamera returns true.
 */
#include "features/battle/stage/camera/battle_stop_motion_camera.h"

#include "engine/rx/time.h"
#include "figures/models/camera_target_setting.h"
#include "figures/models/character_effect_location.h"

namespace battle {
namespace {

figures::StopMotionCameraData ShotDataOf(StopMotionCamerType type, const figures::CameraTargetSetting* setting,
                                         const figures::BattleCameraData& defaults) {
  const bool isFinish = type == StopMotionCamerType::Finish;
  if (setting) {
    const figures::StopMotionCameraData& own = isFinish ? setting->finishCamera.Get() : setting->vanishCamera.Get();
    // The character's own data counts only if `isLocation` is set; otherwise the defaults apply
    // even though a setting exists.
    if (own.isLocation) return own;
  }
  return isFinish ? defaults.finishCameraData : defaults.vanishCameraData;
}

}  // namespace

void BattleStopMotionCamera::Start(StopMotionCamerType type, CameraTargetPtr character,
                                   const figures::BattleCameraData& defaults, std::function<void()> onStart,
                                   std::function<void()> onStop) {
  target = std::move(character);
  data = ShotDataOf(type, target->GetCameraSetting(), defaults);
  // Assigning to the serial disposable drops a start that is still pending from an earlier call,
  // so two close-ups can't begin one after the other.
  pendingStart = rx::Timer(data.startWaitTime).Subscribe([this, onStart, onStop](uint64_t) {
    if (onStart) onStart();
    onEnd = onStop;
    timer = 0;
    isRunning = true;
  });
}

void BattleStopMotionCamera::Stop() {
  pendingStart = rx::Disposable();
  isRunning = false;
  target = nullptr;
}

std::optional<CameraShot> BattleStopMotionCamera::Update(float dt) {
  timer += dt;
  if (timer < data.time && !target->IsReleased()) {
    return CameraShot{target->CharacterTransform().Transform().TransformPoint(data.offset),
                      target->GetEffectLocation().GetLocation(data.location).Transform().Position(), data.fov};
  }
  isRunning = false;
  // `onEnd` is emptied before it is called, so it runs once, and the callback may already start
  // another close-up.
  if (const auto action = std::exchange(onEnd, {})) action();
  return std::nullopt;
}

}  // namespace battle
