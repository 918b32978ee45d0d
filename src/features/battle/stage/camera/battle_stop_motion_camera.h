// The short close-up of a character that disappears or receives the last hit.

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
  // Starts the close-up after its delay. The character's own settings take precedence over `defaults`. The callbacks
  // may be empty.
  void Start(StopMotionCamerType type, CameraTargetPtr target, const figures::BattleCameraData& defaults,
             std::function<void()> onStart, std::function<void()> onStop);
  void Stop();  // doesn't call `onStop`
  bool IsStopMotionCamera() const { return isRunning; }

  // Returns the view for this frame, or nothing when the close-up is over.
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
