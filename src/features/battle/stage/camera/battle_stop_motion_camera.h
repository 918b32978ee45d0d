// The short close-up of a character that vanishes or takes the finishing blow.

#pragma once

#include <functional>
#include <optional>

#include "engine/rx/disposable.h"
#include "features/battle/stage/camera/character_camera_target.h"
#include "figures/presets/battle_camera_data.h"

namespace battle {

enum class StopMotionCamerType { Vanish, Finish };

struct CameraShot {
  glm::vec3 position{0}, lookAt{0};
  float fov = 0;
};

class BattleStopMotionCamera {
 public:
  // Begins after the shot's wait. The character's own shot comes before that of `defaults`. The actions may be empty.
  void Start(StopMotionCamerType type, CameraTargetPtr target, const figures::BattleCameraData& defaults,
             std::function<void()> onStart, std::function<void()> onStop);
  void Stop();  // without the stop action
  bool IsStopMotionCamera() const { return isRunning; }

  // This frame's shot; none once it is over and the stop action has run.
  std::optional<CameraShot> Update(float dt);

 private:
  CameraTargetPtr target;
  figures::StopMotionCameraData data;
  std::function<void()> onEnd;
  float timer = 0;
  bool isRunning = false;
  rx::SerialDisposable pendingStart;
};

}  // namespace battle
