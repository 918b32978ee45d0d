// Settings for the way between waves: walking, air dashes, the camera and fades. The file is
// data/resources/Battle/WaveMoveSettingData.json.

#pragma once

#include <glm/vec3.hpp>
#include <optional>

#include "engine/scene/fields.h"

namespace battle {

enum class AirDashPhase { None, Start, Jump, Dash, Brake, End };

// A range of random values. Files have it as [min, max].
struct RandomRange {
  float min = 0, max = 0;
  float Draw() const;  // returns a new value in each call
};
void ReadValue(const engine::Layout& layout, RandomRange& range);

struct WaveMoveSettingData : engine::Block {
  struct CameraData : engine::Block {
    // The share of the remaining distance that the camera covers in a second.
    engine::Setting<float> transInterpolateValue{this, "transInterpolateValue", 2.5f};
    engine::Setting<float> lookAtInterpolateValue{this, "lookAtInterpolateValue", 6};
    engine::Setting<float> targetHeight{this, "targetHeight", 1.2f};
    engine::Setting<glm::vec3> targetOffset{this, "targetOffset", {3, 4, -12}};
    engine::Setting<glm::vec3> targetOffsetAngles{this, "targetOffsetAngles", {0, 0, 0}};
  };

  static const WaveMoveSettingData& Get();

  // Without `phase`, returns the settings for walking.
  const CameraData& GetCameraData(std::optional<AirDashPhase> phase) const;
  float GetCameraTargetWait(bool isAirDash) const { return isAirDash ? airDashTargetWait : targetWait; }
  float GetPlayerPrecedingTime(bool isAirDash) const {
    return isAirDash ? airDashPlayerPrecedingTime : playerPrecedingTime;
  }

  // ---- Walking
  engine::Nested<CameraData> runCameraData{this, "runCameraData"};
  engine::Setting<float> targetWait{this, "targetWait", 0.3f};  // seconds until the camera follows
  engine::Setting<float> playerPrecedingTime{this, "playerPrecedingTime", 0.2f};
  engine::Setting<float> playerWeight{this, "playerWeight", 2};  // weight of the player in the centre of the view
  engine::Setting<RandomRange> characterSpeed{this, "characterSpeed", {9, 10}};
  engine::Setting<RandomRange> characterAccelerate{this, "characterAccelerate", {18, 22}};
  engine::Setting<float> characterAngularSpeed{this, "characterAngularSpeed", 540};

  // ---- Return to the initial position at the end of a wave
  engine::Setting<float> returnPositionDistance{this, "returnPositionDistance", 0.5f};
  engine::Setting<RandomRange> returnPositionDelay{this, "returnPositionDelay", {0, 0.15f}};
  engine::Setting<RandomRange> returnPositionTime{this, "returnPositionTime", {0.3f, 0.45f}};

  // ---- Warps of petrified characters
  engine::Setting<std::string> stoneWarpEffectId{this, "stoneWarpEffectId", "0"};
  engine::Setting<int> stoneWarpEffectTrigger{this, "stoneWarpEffectTrigger", 0};
  engine::Setting<float> stoneWarpDelay{this, "stoneWarpDelay", 0.5f};

  engine::Setting<float> loopFadeOutDelay{this, "loopFadeOutDelay", 0.8f};
  engine::Setting<float> loopFadeOut{this, "loopFadeOut", 0.3f};
  engine::Setting<float> loopFadeInDelay{this, "loopFadeInDelay", 0.2f};
  engine::Setting<float> loopFadeIn{this, "loopFadeIn", 0.3f};

  // ---- Air dashes
  engine::Blocks<CameraData> airDashCameraData{this, "airDashCameraData"};  // index: AirDashPhase
  engine::Setting<float> airDashTargetWait{this, "airDashTargetWait", 0.2f};
  engine::Setting<float> airDashPlayerPrecedingTime{this, "airDashPlayerPrecedingTime", 0.1f};
  engine::Setting<RandomRange> characterAirMoveSpeed{this, "characterAirMoveSpeed", {12, 14}};
  engine::Setting<RandomRange> characterAirMoveAccelerate{this, "characterAirMoveAccelerate", {24, 28}};
  engine::Setting<float> characterAirMoveAngularSpeed{this, "characterAirMoveAngularSpeed", 360};
  engine::Setting<RandomRange> characterAirDashLowestSpeed{this, "characterAirDashLowestSpeed", {14, 16}};
  engine::Setting<RandomRange> characterAirDashInitialSpeed{this, "characterAirDashInitialSpeed", {28, 32}};
  engine::Setting<RandomRange> characterAirDashDeceleration{this, "characterAirDashDeceleration", {8, 10}};
  engine::Setting<float> characterAirDashBrakeDistance{this, "characterAirDashBrakeDistance", 40};
  engine::Setting<float> characterAirDashBrakeTime{this, "characterAirDashBrakeTime", 0.5f};
};

}  // namespace battle
