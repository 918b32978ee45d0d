// The settings for the battle camera's close-up of a finishing blow or a disappearing character.

#pragma once

#include <glm/vec3.hpp>

#include "figures/data/data_fields.h"
#include "figures/models/character_kinds.h"

namespace figures {

struct StopMotionCameraData {
  bool isLocation = false;  // if false, the battle camera uses its default
  LocationType location = LocationType::EffectRoot;
  glm::vec3 offset{0};
  float startWaitTime = 0, time = 0;
  float fov = 45;

  DATA_FIELDS(isLocation, location, offset, startWaitTime, time, fov)
};

}  // namespace figures
