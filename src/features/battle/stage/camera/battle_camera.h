// Frames the fight by driving one virtual camera. It follows a weighted centre of both sides, but only within a box
// around the framing that was last fixed; it also follows the party between waves and shows close-ups.
// Its tuning is data/resources/Battle/BattleCameraData.json.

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

// Any list of characters converts to it.
struct CameraTargets : std::vector<CameraTargetPtr> {
  using vector::vector;
  template <class Character>
  CameraTargets(const std::vector<std::shared_ptr<Character>>& list) : vector(list.begin(), list.end()) {}
};

class BattleCamera : public engine::Component {
 public:
  void SetMapView(BattleStageMapView& view);
  void Release();

  // ---- the camera type. The player's choice of Static outlasts ordinary waves, but not those of bosses.
  void UpdateStageMasterData(const WaveData& wave);  // also turns the rig towards the wave's area
  void ChangeCameraData(figures::CameraType type);
  void ReturnWaveBattleCamera() { ChangeCameraData(waveBattleCameraType); }
  figures::CameraType CameraType() const { return cameraType.Value(); }
  rx::Observable<figures::CameraType> ObserveChangeCameraType() const { return cameraType; }

  // ---- who is framed
  void InitializeTargetAlly(const CameraTargets& allies,
                            figures::LocationType defaultLocation = figures::LocationType::EffectSpineCenter);
  void InitializeTargetEnemy(const CameraTargets& enemies);
  void AddTargetAlly(const CameraTargetPtr& ally);
  void AddTargetEnemy(const CameraTargetPtr& enemy);
  // Some camera types keep the dead in view, and the last enemy leaves it only by force.
  void RemoveAllyTarget(int16_t id);
  void RemoveEnemyTarget(int16_t id, bool force);
  void ClearTargetEnemy() { enemyTargets.Clear(); }

  // Centres the framing boxes anew: on where the characters stand now, if `isTargetUpdate`.
  void UpdateDetectionPosition(bool isTargetUpdate);
  void ResetCamera();  // jumps to the framing

  // ---- the fixed shot of the party's entry; frame the allies first
  void SetBattleEntryCamera(int positionNo);
  void ResetBattleEntryCamera(int positionNo);

  // ---- between waves
  void WaveTransition(bool value) { waveTransition = value; }
  // One character that dashes through the air, the player's if it can; or else all of them.
  void InitializeTargetAllyWaveMove(const CameraTargets& allies, bool isForceAirDash);
  void MoveWaveCamera();       // follows them until the transition ends
  void ResetWaveMoveCamera();  // jumps to them
  void DisableWaveCameraUpdateRotate() { isWaveCameraUpdateRotate = false; }

  // ---- close-ups
  void StartVanishCamera(CameraTargetPtr character, std::function<void()> onStart, std::function<void()> onStop);
  void StartFinishCamera(CameraTargetPtr character, std::function<void()> onStart, std::function<void()> onStop);
  bool IsStopMotionCamera() const { return stopMotion.IsStopMotionCamera(); }

  // Freezes it. Also ends the entry's shot.
  void SetUpdatePause(bool value) {
    isPauseUpdate = value;
    entryFov.reset();
  }
  void SetBaseUpdatePause(bool value) { isPauseBaseUpdate = value; }  // freezes only its goal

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
  // The base has the area's orientation; its child adds the idle rotation, and offsets are in the child's axes.
  engine::Ref<engine::SceneObject> baseCamera{this, "baseCamera"};
  engine::Ref<engine::SceneObject> childCamera{this, "childCamera", engine::Under{"baseCamera"}};

  engine::Weak<BattleStageMapView> mapView;
  rx::ReactiveProperty<figures::CameraType> cameraType;
  figures::CameraType waveBattleCameraType = figures::CameraType::Default;
  const figures::CameraData* cameraData = nullptr;  // it doesn't move without

  BattleCameraTargetList allyTargets, enemyTargets;
  CameraTargetPtr player, airDasher;
  glm::vec3 allyPosition{0};                                           // kept when the last ally leaves
  glm::vec3 detectionTargetBasePoint{0}, detectionLookAtBasePoint{0};  // the boxes' centres, in the base's space
  CameraShot goal, waveGoal;
  std::optional<float> entryFov;  // while the entry is shown

  std::optional<BattleSequenceCamera> sequenceCamera;
  glm::vec3 offsetCamera{0};
  BattleStopMotionCamera stopMotion;
  engine::Task<> waveMove;
  bool waveTransition = false, isWaveCameraUpdateRotate = false, isPauseUpdate = false, isPauseBaseUpdate = false;
};

}  // namespace battle
