// Shakes whichever virtual camera the main camera shows. Without one nothing happens.

#pragma once

namespace figures {

struct CameraShake {
  static void StartShake(float strength);
  static void StopShake();
};

}  // namespace figures
