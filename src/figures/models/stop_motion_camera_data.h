// The close-up with which the battle camera shows a finishing blow or a vanishing character.

#pragma once

#include "figures/data/data_fields.h"
#include "figures/models/character_kinds.h"

namespace figures {

struct StopMotionCameraData {
  bool isLocation = false;  // false: the battle camera uses its own default instead
  LocationType location = LocationType::EffectRoot;
  glm::vec3 offset{0};
  float startWaitTime = 0, time = 0;
  float fov = 45;

  DATA_FIELDS(isLocation, location, offset, startWaitTime, time, fov)
};

}  // namespace figures
