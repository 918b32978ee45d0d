// The data of a character that the battle camera needs.

#pragma once

#include <memory>

#include "figures/actions/command_provider.h"

namespace figures {
class CameraTargetSetting;
class CharacterEffectLocation;
}  // namespace figures

namespace battle {

class ICharacterCameraTarget {
 public:
  virtual ~ICharacterCameraTarget() = default;

  virtual int16_t GetId() const = 0;
  virtual bool IsPlayer() const = 0;
  virtual int16_t GetTargetId() const = 0;  // the target of the current skill, or 0
  virtual bool IsReleased() const = 0;      // if true, don't call the following functions

  virtual engine::SceneObject& CharacterTransform() const = 0;
  virtual figures::CharacterEffectLocation& GetEffectLocation() const = 0;
  virtual figures::CameraTargetSetting* GetCameraSetting() const = 0;  // may be null
  virtual float GetDistance() const = 0;
  virtual float GetScale() const = 0;
  virtual figures::CameraTargetFlags GetCameraFlags() const = 0;

  // True if the character has the state "WaveMoveAirDash" and its weapon uses it, or `isForced` is true.
  virtual bool CanAirDash(bool isForced) const = 0;
  virtual figures::WaveAirDashMoveStatus& AirDashStatus() = 0;
};

using CameraTargetPtr = std::shared_ptr<ICharacterCameraTarget>;

}  // namespace battle
