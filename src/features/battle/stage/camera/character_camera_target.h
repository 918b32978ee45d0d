// What the battle camera needs to know of a character.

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
  virtual int16_t GetTargetId() const = 0;  // whom its current skill aims at, or 0
  virtual bool IsReleased() const = 0;      // its model is destroyed: nothing below is asked then

  virtual engine::SceneObject& CharacterTransform() const = 0;
  virtual figures::CharacterEffectLocation& GetEffectLocation() const = 0;
  virtual figures::CameraTargetSetting* GetCameraSetting() const = 0;  // or null
  virtual float GetDistance() const = 0;
  virtual float GetScale() const = 0;
  virtual figures::CameraTargetFlags GetCameraFlags() const = 0;

  // It has the state "WaveMoveAirDash", and its weapon asks for it or `isForced`.
  virtual bool CanAirDash(bool isForced) const = 0;
  virtual figures::WaveAirDashMoveStatus& AirDashStatus() = 0;
};

using CameraTargetPtr = std::shared_ptr<ICharacterCameraTarget>;

}  // namespace battle
