// A model that the battle camera can frame, without a controller.

#pragma once

#include "features/battle/stage/camera/character_camera_target.h"
#include "figures/models/camera_target_setting.h"
#include "figures/models/character_effect_location.h"

namespace battle {

// The deck 1 is the player's.
struct StandingCharacter : ICharacterCameraTarget {
  StandingCharacter(int16_t id, engine::SceneObject& model) : id(id), model(&model) {}

  int16_t GetId() const override { return id; }
  bool IsPlayer() const override { return id == 1; }
  int16_t GetTargetId() const override { return 0; }
  // The model is held weakly, so destroying it releases the character. CharacterTransform and the
  // getters that read the model must not be called after that.
  bool IsReleased() const override { return !model; }
  engine::SceneObject& CharacterTransform() const override { return *model; }
  // Requires the component on the model, which has to be added before the camera asks for it.
  figures::CharacterEffectLocation& GetEffectLocation() const override {
    return *model->Get<figures::CharacterEffectLocation>();
  }
  figures::CameraTargetSetting* GetCameraSetting() const override { return model->Get<figures::CameraTargetSetting>(); }
  // Without a camera setting on the model the distance is 0.5.
  float GetDistance() const override { return GetCameraSetting() ? GetCameraSetting()->distance.Get() : 0.5f; }
  float GetScale() const override { return 1; }
  figures::CameraTargetFlags GetCameraFlags() const override { return flags; }
  bool CanAirDash(bool) const override { return false; }
  figures::WaveAirDashMoveStatus& AirDashStatus() override { return airDash; }

  int16_t id;
  engine::Weak<engine::SceneObject> model;
  // Public so that a test can change it while the camera runs, for example to set isStop and hold
  // the camera.
  figures::CameraTargetFlags flags;
  figures::WaveAirDashMoveStatus airDash{};
};

}  // namespace battle
