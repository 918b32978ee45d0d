// The characters of one side that the camera shows.

#pragma once

#include <vector>

#include "features/battle/stage/camera/character_camera_target.h"
#include "figures/models/character_kinds.h"

namespace battle {

// A character with its detection position: its position when the view was last fixed.
class TargetSetting {
 public:
  TargetSetting(CameraTargetPtr target, figures::LocationType defaultLocation);

  int16_t Id() const { return target->GetId(); }
  float GetDistance() const { return target->IsReleased() ? 0 : target->GetDistance(); }
  void UpdateDetectionPosition() { detectionPosition = Locate(); }
  // Returns the last position for a character that is stopped by its timeline, and the detection position for one that
  // is ignored.
  glm::vec3 GetPosition(bool isDetection);

 private:
  glm::vec3 Locate() const;

  CameraTargetPtr target;
  figures::LocationType defaultLocation;  // for models without a camera setting
  glm::vec3 position{0}, detectionPosition{0};
};

class BattleCameraTargetList {
 public:
  size_t Count() const { return targets.size(); }
  bool IsEmpty() const { return targets.empty(); }
  bool Contains(int16_t id) const;
  void AddTarget(CameraTargetPtr target, figures::LocationType defaultLocation);
  void RemoveTarget(int16_t id);
  void Clear() { targets.clear(); }

  void UpdateDetectionPositions();
  float GetMaxDistance() const;
  glm::vec3 GetMeanOfFirst(size_t count);
  // Adds the main target once more with the weight `baseWeight` for each member. The height is at least `limitHeight`.
  glm::vec3 GetCenterPosition(int16_t mainTargetId, float baseWeight, float limitHeight, bool isDetection);

 private:
  std::vector<TargetSetting> targets;
};

}  // namespace battle
