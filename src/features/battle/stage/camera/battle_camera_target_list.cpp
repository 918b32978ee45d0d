/*
 * Tracks the characters of one side and reduces them to what framing a view needs: a weighted
 * centre, a mean of the first members and the largest distance. Each entry keeps two points: a
 * live one that is refreshed when it is read, and a detection one that is set on construction and
 * by UpdateDetectionPositions. Reading a position can therefore change an entry. A released
 * character stays in the list with its last stored point until it is removed.
 */
#include "features/battle/stage/camera/battle_camera_target_list.h"

#include <algorithm>

#include "figures/models/camera_target_setting.h"
#include "figures/models/character_effect_location.h"

namespace battle {

TargetSetting::TargetSetting(CameraTargetPtr target, figures::LocationType defaultLocation)
    : target(std::move(target)), defaultLocation(defaultLocation) {
  position = Locate();
  detectionPosition = position;
}

glm::vec3 TargetSetting::Locate() const {
  // This test has to come first, because the calls below aren't allowed on a released character.
  if (target->IsReleased()) return position;
  figures::CharacterEffectLocation& nodes = target->GetEffectLocation();
  const figures::CameraTargetSetting* const setting = target->GetCameraSetting();
  if (!setting) return nodes.GetLocation(defaultLocation).Transform().Position();
  // The offset grows with the character but isn't rotated with it: an offset of 1.5 in y at scale
  // 2 puts the point 3 above the node.
  return nodes.GetLocation(setting->location).Transform().Position() + setting->offset.Get() * target->GetScale();
}

glm::vec3 TargetSetting::GetPosition(bool isDetection) {
  const auto flags = target->IsReleased() ? figures::CameraTargetFlags{} : target->GetCameraFlags();
  if (isDetection || flags.isIgnore) return detectionPosition;
  if (!flags.isStop) position = Locate();
  return position;
}

bool BattleCameraTargetList::Contains(int16_t id) const {
  return std::ranges::find(targets, id, &TargetSetting::Id) != targets.end();
}

void BattleCameraTargetList::AddTarget(CameraTargetPtr target, figures::LocationType defaultLocation) {
  targets.emplace_back(std::move(target), defaultLocation);
}

void BattleCameraTargetList::RemoveTarget(int16_t id) {
  std::erase_if(targets, [id](const TargetSetting& target) { return target.Id() == id; });
}

void BattleCameraTargetList::UpdateDetectionPositions() {
  for (TargetSetting& target : targets) target.UpdateDetectionPosition();
}

float BattleCameraTargetList::GetMaxDistance() const {
  float distance = 0;
  for (const TargetSetting& target : targets) distance = std::max(distance, target.GetDistance());
  return distance;
}

glm::vec3 BattleCameraTargetList::GetMeanOfFirst(size_t count) {
  count = std::min(count, targets.size());
  glm::vec3 mean{0};
  // Dividing inside the loop means that an empty list or a count of 0 gives zero without a
  // division by zero.
  for (size_t i = 0; i < count; ++i) mean += targets[i].GetPosition(false) / static_cast<float>(count);
  return mean;
}

glm::vec3 BattleCameraTargetList::GetCenterPosition(int16_t mainTargetId, float baseWeight, float limitHeight,
                                                    bool isDetection) {
  // The origin is returned as it is here, without applying `limitHeight`.
  if (targets.empty()) return glm::vec3(0);
  glm::vec3 sum{0};
  float weights = 0;
  for (TargetSetting& target : targets) {
    // With 4 targets and a `baseWeight` of 0.5, the main target weighs 1 + 4 * 0.5 = 3 and the
    // others 1 each, so it makes up half of the centre.
    const float weight = target.Id() == mainTargetId ? 1 + static_cast<float>(targets.size()) * baseWeight : 1;
    sum += target.GetPosition(isDetection) * weight;
    weights += weight;
  }
  glm::vec3 center = weights > 0 ? sum / weights : sum;
  center.y = std::max(center.y, limitHeight);
  return center;
}

}  // namespace battle
