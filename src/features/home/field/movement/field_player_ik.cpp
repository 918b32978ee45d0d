#include "features/home/field/movement/field_player_ik.h"

#include "app/settings/graphics_settings.h"
#include "engine/animation/bone_controller.h"
#include "engine/scene/scene_object.h"

namespace home {

FieldPlayerIK::FieldPlayerIK(engine::SceneObject& model) : bones(model.GetInChildren<engine::BoneController>()) {
  if (bones) bones->SetEnabled(app::GraphicsSettings::Tier().EnableIK());
}

void FieldPlayerIK::SetNeckIkPosition(bool isEnabled, const glm::vec3& target) const {
  if (!bones) return;
  for (engine::LookAtMotor& motor : bones->lookAtMotors) {
    motor.enabled = isEnabled;
    motor.target = target;
  }
}

void FieldPlayerIK::SetEnableFootIk(bool isEnabled) const {
  if (!bones) return;
  for (engine::BoneMotor& motor : bones->footGroundMotors) motor.enabled = isEnabled;
}

}  // namespace home
