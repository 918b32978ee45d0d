// Shakes the virtual camera that the main camera is currently showing. Does nothing if there is none.

#pragma once

namespace figures {

struct CameraShake {
  static void StartShake(float strength);
  static void StopShake();
};

}  // namespace figures
