// The battle camera's settings. Load them with LoadPreset<BattleCameraData>(path).

#pragma once

#include "figures/data/data_fields.h"
#include "figures/models/stop_motion_camera_data.h"

namespace figures {

// Names without a value count on from the one before: Dynamic9 is 19, StaticHuman 24 and Gods8
// 116. A name inserted in the middle shifts those after it up to the next explicit value, and one
// added after Dynamic9 would share 20 with StaticS. NotMove is the largest value the underlying
// type can hold.
enum class CameraType : uint8_t {
  Default = 0,
  Static = 10,
  Dynamic1,
  Dynamic2,
  Dynamic3,
  Dynamic4,
  Dynamic5,
  Dynamic6,
  Dynamic7,
  Dynamic8,
  Dynamic9,
  StaticS = 20,
  StaticM,
  StaticL,
  StaticLL,
  StaticHuman,
  BossStart = 100,
  Boss,
  LastBoss,
  TreasureBoss,
  DayBoss,
  TowerBoss,
  MythicalBeast,
  Battlefield,
  SearchInstructions,
  Arena,
  AdventBoss,
  SideStoryBoss,
  Angel,
  EliteBoss,
  GuildDungeon,
  Siege,
  Gods8,
  NotMove = 255,
};

// Normal1 to Normal9 must stay 1 to 9 without gaps: IsMoveStatusNormal tests them as a range, and
// GetSequenceCameraModeDataList subtracts 1 to get a list index.
enum class CameraMoveStatus {
  None,
  Normal1,
  Normal2,
  Normal3,
  Normal4,
  Normal5,
  Normal6,
  Normal7,
  Normal8,
  Normal9,
  SlideX = 100,
  SlideZ,
};

// The settings for one camera type.
struct CameraData {
  CameraType type = CameraType::Default;
  bool isBossCamera = false, isDisapprovalDeadRemove = false;
  glm::vec3 posOffset{0}, targetOffset{0};
  float fov = 0;
  CameraMoveStatus moveStatus = CameraMoveStatus::None;
  std::string shadowSetingName = "Mid";  // name of a preset in app::ShadowPresets
  glm::vec3 posRange{20, 10, 20}, targetRange{40, 20, 40};

  // False for None and for both slides, as 0 lies below the range and 100 and 101 above it.
  bool IsMoveStatusNormal() const {
    return moveStatus >= CameraMoveStatus::Normal1 && moveStatus <= CameraMoveStatus::Normal9;
  }

  DATA_FIELDS(type, isBossCamera, isDisapprovalDeadRemove, posOffset, targetOffset, fov, moveStatus, shadowSetingName,
              posRange, targetRange)
};

// One step of a camera movement.
struct SequenceCameraData {
  int key = 0;
  glm::vec3 posRangeMin{0}, posRangeMax{0};
  float timeRangeMin = 0, timeRangeMax = 0, stopTimeRangeMin = 0, stopTimeRangeMax = 0;
  float weight = 0;

  DATA_FIELDS(key, posRangeMin, posRangeMax, timeRangeMin, timeRangeMax, stopTimeRangeMin, stopTimeRangeMax, weight)
};
using SequenceCameraDatas = std::vector<SequenceCameraData>;

// The camera while characters enter a battle area.
struct BattleEntryCameraData {
  glm::vec3 posOffset{0}, lookAtOffset{0}, angle{0};
  float fov = 0;

  DATA_FIELDS(posOffset, lookAtOffset, angle, fov)
};

// GetSequenceCameraModeDataList returns a pointer into this object's own lists, so it is valid
// only while the object lives and the lists keep their size.
struct BattleCameraData {
  glm::vec3 waveTransitionOffset{0};
  CameraType defaultType = CameraType::Default;
  float transInterpolateValue = 0.1f, lookAtInterpolateValue = 0.1f;
  float firstTimer = 0, limitGround = 0;
  float allyWeight = 0, enemyWeight = 0, playerWeight = 0, targetWeight = 0;
  StopMotionCameraData vanishCameraData, finishCameraData;
  BattleEntryCameraData battleEntryCameraData;
  glm::vec2 bossCameraLimitDistance{0};
  std::vector<CameraData> cameraDataList;
  // With three lists, Normal1 to Normal3 work and Normal4 throws.
  std::vector<SequenceCameraDatas> sequenceCameraDatasList;  // for Normal1, Normal2…
  // Kept apart, since the slide values 100 and 101 don't fit the index rule of the list above.
  SequenceCameraDatas sequenceSlideXCameraDataList, sequenceSlideZCameraDataList;

  // Null for None; throws ArgumentOutOfRange for a status without a list.
  const SequenceCameraDatas* GetSequenceCameraModeDataList(CameraMoveStatus status) const;

  DATA_FIELDS(waveTransitionOffset, defaultType, transInterpolateValue, lookAtInterpolateValue, firstTimer, limitGround,
              allyWeight, enemyWeight, playerWeight, targetWeight, vanishCameraData, finishCameraData,
              battleEntryCameraData, bossCameraLimitDistance, cameraDataList, sequenceCameraDatasList,
              sequenceSlideXCameraDataList, sequenceSlideZCameraDataList)
};

}  // namespace figures
