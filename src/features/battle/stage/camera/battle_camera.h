// Controls the virtual camera that shows the fight. It follows the weighted centre of both sides within a box around
// the last fixed position. It also follows the party between waves, and shows close-ups. Its settings are in
// data/resources/Battle/BattleCameraData.json.

#pragma once

#include "engine/camera/virtual_camera.h"
#include "engine/rx/property.h"
#include "engine/scene/scene_object.h"
#include "features/battle/stage/camera/battle_camera_target_list.h"
#include "features/battle/stage/camera/battle_sequence_camera.h"
#include "features/battle/stage/camera/battle_stop_motion_camera.h"
#include "features/battle/state/rules/movement/wave_move_setting_data.h"

namespace battle {

class BattleStageMapView;
struct WaveData;

// Can be created from any list of characters.
struct CameraTargets : std::vector<CameraTargetPtr> {
  using vector::vector;
  template <class Character>
  CameraTargets(const std::vector<std::shared_ptr<Character>>& list) : vector(list.begin(), list.end()) {}
};

// Widens a view in degrees on narrow displays, so that the whole party is visible.
float PartyView(float degrees);

class BattleCamera : public engine::Component {
 public:
  void SetMapView(BattleStageMapView& view);
  void Release();

  // ---- the type of the camera. If the player has chosen Static, it stays during ordinary waves, but not for bosses.
  void UpdateStageMasterData(const WaveData& wave);  // also turns the camera to the battle area of the wave
  void ChangeCameraData(figures::CameraType type);
  void ReturnWaveBattleCamera() { ChangeCameraData(waveBattleCameraType); }
  figures::CameraType CameraType() const { return cameraType.Value(); }
  rx::Observable<figures::CameraType> ObserveChangeCameraType() const { return cameraType; }

  // ---- targets
  void InitializeTargetAlly(const CameraTargets& allies,
                            figures::LocationType defaultLocation = figures::LocationType::EffectSpineCenter);
  void InitializeTargetEnemy(const CameraTargets& enemies);
  void AddTargetAlly(const CameraTargetPtr& ally);
  void AddTargetEnemy(const CameraTargetPtr& enemy);
  // Some types of the camera keep dead characters in view. The last enemy is only removed if `force` is true.
  void RemoveAllyTarget(int16_t id);
  void RemoveEnemyTarget(int16_t id, bool force);
  void ClearTargetEnemy() { enemyTargets.Clear(); }

  // Fixes the boxes at the current view. If `isTargetUpdate`, first updates the positions of the characters.
  void UpdateDetectionPosition(bool isTargetUpdate);
  void ResetCamera();  // moves the camera to its goal at once

  // ---- the fixed view of the party's entry. Set the allies first.
  void SetBattleEntryCamera(int positionNo);
  void ResetBattleEntryCamera(int positionNo);

  // ---- between waves
  void WaveTransition(bool value) { waveTransition = value; }
  // Follows one character that dashes through the air, preferably the player's, or all characters if none dashes.
  void InitializeTargetAllyWaveMove(const CameraTargets& allies, bool isForceAirDash);
  void MoveWaveCamera();       // follows the targets until the transition ends
  void ResetWaveMoveCamera();  // moves the camera to the targets at once
  void DisableWaveCameraUpdateRotate() { isWaveCameraUpdateRotate = false; }

  // ---- close-ups
  void StartVanishCamera(CameraTargetPtr character, std::function<void()> onStart, std::function<void()> onStop);
  void StartFinishCamera(CameraTargetPtr character, std::function<void()> onStart, std::function<void()> onStop);
  bool IsStopMotionCamera() const { return stopMotion.IsStopMotionCamera(); }

  // Stops the camera. Also ends the view of the entry.
  void SetUpdatePause(bool value) {
    isPauseUpdate = value;
    entryFov.reset();
  }
  // Keeps the goal of the camera, to which it still moves.
  void SetBaseUpdatePause(bool value) { isPauseBaseUpdate = value; }

 private:
  void Created() override;
  void Update() override;

  void SetCameraType(figures::CameraType type);
  void UpdateCameraBaseMatrix(int positionNo);

  glm::vec3 GetCenterPosition(bool isWaveMove, bool isAllyHeight, bool isDetection);
  glm::vec3 Turned(const glm::vec3& offset) const { return childCamera->Transform().TransformDirection(offset); }
  glm::vec3 GetCameraTargetBasePosition(bool isDetection);
  glm::vec3 GetCameraLookAtBasePosition(bool isDetection);
  glm::vec3 KeepInBox(const glm::vec3& position, const glm::vec3& center, const glm::vec3& range) const;

  void UpdateIdleMotion(float dt);
  void UpdateBattleFraming();
  void UpdateWaveFraming();
  void UpdateStopMotion();
  engine::Task<> FollowWaveMove();
  void UpdateWaveCameraPosition();
  const WaveMoveSettingData::CameraData& WaveCameraData() const;

  CameraShot Shown() const;
  void Show(const CameraShot& shot);
  void Approach(const CameraShot& shot, float positionShare, float lookAtShare, float fovShare);

  engine::Ref<engine::VirtualCamera> virtualCamera{this, "virtualCamera",
                                                   engine::LaidOut{R"({ "@name": "BattleVCamera" })"}};
  engine::Ref<engine::SceneObject> cameraTarget{this, "cameraTarget"}, lookAtTarget{this, "lookAtTarget"};
  // The base has the direction of the battle area. Its child adds the idle rotation, and the axes of the child are
  // those of the offsets.
  engine::Ref<engine::SceneObject> baseCamera{this, "baseCamera"};
  engine::Ref<engine::SceneObject> childCamera{this, "childCamera", engine::Under{"baseCamera"}};

  engine::Weak<BattleStageMapView> mapView;
  rx::ReactiveProperty<figures::CameraType> cameraType;
  figures::CameraType waveBattleCameraType = figures::CameraType::Default;
  const figures::CameraData* cameraData = nullptr;  // the camera doesn't move while this is null

  BattleCameraTargetList allyTargets, enemyTargets;
  CameraTargetPtr player, airDasher;
  glm::vec3 allyPosition{0};                                           // keeps its value when there are no allies
  glm::vec3 detectionTargetBasePoint{0}, detectionLookAtBasePoint{0};  // the centres of the boxes, relative to the base
  CameraShot goal, waveGoal;
  std::optional<float> entryFov;  // empty after the entry

  std::optional<BattleSequenceCamera> sequenceCamera;
  glm::vec3 offsetCamera{0};
  BattleStopMotionCamera stopMotion;
  engine::Task<> waveMove;
  bool waveTransition = false, isWaveCameraUpdateRotate = false, isPauseUpdate = false, isPauseBaseUpdate = false;
};

}  // namespace battle
