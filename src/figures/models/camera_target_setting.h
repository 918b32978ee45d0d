// A model's settings for the battle camera.

#pragma once

#include "engine/scene/component.h"
#include "figures/models/stop_motion_camera_data.h"

namespace figures {

class CameraTargetSetting : public engine::Component {
 public:
  engine::Setting<LocationType> location{this, "location", LocationType::EffectSpineCenter};
  engine::Setting<glm::vec3> offset{this, "offset", glm::vec3(0)};
  engine::Setting<float> distance{this, "distance", 20};
  engine::Setting<StopMotionCameraData> finishCamera{this, "finishCamera"};
  engine::Setting<StopMotionCameraData> vanishCamera{
      this, "vanishCamera", {.location = LocationType::Head, .offset = {-15, 15, 15}, .time = 2.5f}};
  // Skills on this target may show a cut-in.
  engine::Setting<bool> isSkillCameraTarget{this, "isSkillCameraTarget", true};
};

}  // namespace figures
