#include "features/battle/stage/camera/battle_camera.h"

#include <algorithm>
#include <glm/common.hpp>
#include <limits>

#include "app/settings/shadow_presets.h"
#include "engine/camera/camera.h"
#include "engine/camera/field_of_view.h"
#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"
#include "features/battle/stage/map/battle_stage_map_view.h"
#include "features/battle/state/rules/stage/wave_data.h"
#include "figures/data/preset.h"
#include "figures/time/time_manager.h"

namespace battle {
namespace {

using figures::LocationType;
using figures::TimeManager;

const figures::BattleCameraData& CameraTuning() {
  static const auto tuning = figures::LoadPreset<figures::BattleCameraData>("Battle/BattleCameraData");
  return tuning;
}

const figures::CameraData* FindCameraData(figures::CameraType type) {
  return figures::FindEntry(CameraTuning().cameraDataList, &figures::CameraData::type, type);
}

// Returns angles from -180 up to 180 degrees.
glm::vec3 SignedAngles(const glm::vec3& angles) { return glm::mod(angles + 180.f, 360.f) - 180.f; }

}  // namespace

float PartyView(float degrees) {
  const auto* const camera = engine::Camera::Main();
  return camera ? engine::FitFieldOfView(degrees, camera->Aspect()) : degrees;
}

void BattleCamera::Created() {
  virtualCamera->follow = cameraTarget;
  virtualCamera->lookAt = lookAtTarget;
}

void BattleCamera::SetMapView(BattleStageMapView& view) { mapView = &view; }

void BattleCamera::Release() {
  allyTargets.Clear();
  enemyTargets.Clear();
  player = nullptr;
  airDasher = nullptr;
  stopMotion.Stop();
}

// ---- The camera type

void BattleCamera::UpdateStageMasterData(const WaveData& wave) {
  const bool isPinned =
      CameraType() == figures::CameraType::Static && wave.cameraType <= figures::CameraType::BossStart;
  waveBattleCameraType = isPinned || FindCameraData(wave.cameraType) ? wave.cameraType : CameraTuning().defaultType;
  SetCameraType(isPinned ? CameraType() : waveBattleCameraType);
  UpdateCameraBaseMatrix(wave.positionNo);
}

void BattleCamera::ChangeCameraData(figures::CameraType type) {
  if (type != CameraType()) SetCameraType(type);
}

void BattleCamera::SetCameraType(figures::CameraType type) {
  cameraData = FindCameraData(type);
  if (!cameraData) cameraData = FindCameraData(CameraTuning().defaultType);
  if (cameraData) app::ShadowPresets::ApplyPreset(cameraData->shadowSetingName);
  cameraType = type;
}

void BattleCamera::UpdateCameraBaseMatrix(int positionNo) {
  const glm::vec3 allies = MeanOf(mapView->GetModelPositions(positionNo, true));
  const glm::vec3 enemies = MeanOf(mapView->GetModelPositions(positionNo, false));
  baseCamera->Transform().SetPosition(allies);
  baseCamera->Transform().LookAt({enemies.x, allies.y, enemies.z});
  childCamera->Transform().SetLocalPosition(glm::vec3(0));
}

// ---- Who is framed

void BattleCamera::InitializeTargetAlly(const CameraTargets& allies, LocationType defaultLocation) {
  const auto found = std::ranges::find_if(allies, &ICharacterCameraTarget::IsPlayer);
  player = found == allies.end() ? nullptr : *found;
  allyTargets.Clear();
  for (const CameraTargetPtr& ally : allies) allyTargets.AddTarget(ally, defaultLocation);
}

void BattleCamera::InitializeTargetEnemy(const CameraTargets& enemies) {
  enemyTargets.Clear();
  for (const CameraTargetPtr& enemy : enemies) AddTargetEnemy(enemy);
}

void BattleCamera::AddTargetAlly(const CameraTargetPtr& ally) {
  if (allyTargets.Contains(ally->GetId())) return;
  if (ally->IsPlayer()) player = ally;
  allyTargets.AddTarget(ally, LocationType::EffectSpineCenter);
}

void BattleCamera::AddTargetEnemy(const CameraTargetPtr& enemy) {
  if (!enemyTargets.Contains(enemy->GetId())) enemyTargets.AddTarget(enemy, LocationType::EffectSpineCenter);
}

void BattleCamera::RemoveAllyTarget(int16_t id) {
  if (cameraData && cameraData->isDisapprovalDeadRemove) return;
  if (player && player->GetId() == id) player = nullptr;
  allyTargets.RemoveTarget(id);
}

void BattleCamera::RemoveEnemyTarget(int16_t id, bool force) {
  const bool keepsDead = cameraData && cameraData->isDisapprovalDeadRemove;
  if (force || (enemyTargets.Count() > 1 && !keepsDead)) enemyTargets.RemoveTarget(id);
}

// ---- The framing

glm::vec3 BattleCamera::GetCenterPosition(bool isWaveMove, bool isAllyHeight, bool isDetection) {
  const figures::BattleCameraData& tuning = CameraTuning();
  const float floor =
      isWaveMove ? std::numeric_limits<float>::lowest() : mapView->GetGroundHeight() + tuning.limitGround;
  if (!allyTargets.IsEmpty()) {
    const float weight = isWaveMove ? WaveMoveSettingData::Get().playerWeight.Get() : tuning.playerWeight;
    allyPosition = allyTargets.GetCenterPosition(player ? player->GetId() : 0, weight, floor, isDetection);
  }
  if (isWaveMove || enemyTargets.IsEmpty()) return allyPosition;

  glm::vec3 enemies =
      enemyTargets.GetCenterPosition(player ? player->GetTargetId() : 0, tuning.targetWeight, floor, isDetection);
  if (isAllyHeight) enemies.y = allyPosition.y;
  return (allyPosition * tuning.allyWeight + enemies * tuning.enemyWeight) / (tuning.allyWeight + tuning.enemyWeight);
}

glm::vec3 BattleCamera::GetCameraTargetBasePosition(bool isDetection) {
  glm::vec3 offset = cameraData->posOffset;
  if (cameraData->isBossCamera && !enemyTargets.IsEmpty()) {
    // Large enemies need more distance.
    const glm::vec2 limits = CameraTuning().bossCameraLimitDistance;
    offset += offsetCamera;
    offset.z -= glm::clamp(enemyTargets.GetMaxDistance(), limits.x, limits.y);
  }
  return GetCenterPosition(false, false, isDetection) + Turned(offset);
}

glm::vec3 BattleCamera::GetCameraLookAtBasePosition(bool isDetection) {
  return GetCenterPosition(false, true, isDetection) + Turned(cameraData->targetOffset);
}

glm::vec3 BattleCamera::KeepInBox(const glm::vec3& position, const glm::vec3& center, const glm::vec3& range) const {
  const engine::Transform& base = baseCamera->Transform();
  return base.TransformPoint(glm::clamp(base.InverseTransformPoint(position), center - range, center + range));
}

void BattleCamera::UpdateDetectionPosition(bool isTargetUpdate) {
  if (isTargetUpdate) {
    allyTargets.UpdateDetectionPositions();
    enemyTargets.UpdateDetectionPositions();
  }
  if (!cameraData) return;
  const engine::Transform& base = baseCamera->Transform();
  detectionTargetBasePoint = base.InverseTransformPoint(GetCameraTargetBasePosition(true));
  detectionLookAtBasePoint = base.InverseTransformPoint(GetCameraLookAtBasePosition(true));
}

void BattleCamera::ResetCamera() {
  if (!cameraData) return;
  Show({GetCameraTargetBasePosition(false) + offsetCamera, GetCameraLookAtBasePosition(false), cameraData->fov});
  offsetCamera = glm::vec3(0);
  sequenceCamera.reset();
  UpdateDetectionPosition(false);
}

// ---- Each frame

void BattleCamera::Update() {
  const auto dt = static_cast<float>(engine::FrameLoop::Current().Time().delta);
  if (entryFov) virtualCamera->fieldOfView = PartyView(*entryFov);  // the shape of the window may change
  if (isPauseUpdate || dt == 0 || TimeManager::NormalizedBattleLogicScale() == 0) return;
  if (IsStopMotionCamera()) return UpdateStopMotion();
  if (!cameraData) return;
  UpdateIdleMotion(dt);
  if (waveTransition)
    UpdateWaveFraming();
  else
    UpdateBattleFraming();
}

void BattleCamera::UpdateIdleMotion(float dt) {
  engine::Transform& child = childCamera->Transform();
  const auto* const moves = CameraTuning().GetSequenceCameraModeDataList(cameraData->moveStatus);
  if (waveTransition || !moves) {
    sequenceCamera.reset();
    offsetCamera = glm::vec3(0);
    child.SetLocalAngles(glm::vec3(0));
    return;
  }
  if (!sequenceCamera) sequenceCamera.emplace(CameraTuning().firstTimer).Play(offsetCamera, *moves);

  const bool movesOffset = cameraData->IsMoveStatusNormal();
  if (!sequenceCamera->Update(dt))
    sequenceCamera->Play(movesOffset ? offsetCamera : SignedAngles(child.LocalAngles()), *moves);
  else if (movesOffset)
    offsetCamera = sequenceCamera->GetCameraValue();
  else
    child.SetLocalAngles(sequenceCamera->GetCameraValue());
}

void BattleCamera::UpdateBattleFraming() {
  if (!isPauseBaseUpdate) {
    goal = {KeepInBox(GetCameraTargetBasePosition(false), detectionTargetBasePoint, cameraData->posRange),
            KeepInBox(GetCameraLookAtBasePosition(false), detectionLookAtBasePoint, cameraData->targetRange),
            cameraData->fov};
  }
  const float dt = TimeManager::DeltaTime();
  const float share = CameraTuning().transInterpolateValue * dt;
  Approach({goal.position + offsetCamera, goal.lookAt, goal.fov}, share, CameraTuning().lookAtInterpolateValue * dt,
           share);
}

void BattleCamera::UpdateWaveFraming() {
  if (!isPauseBaseUpdate) goal = {waveGoal.position, waveGoal.lookAt, cameraData->fov};
  const auto& data = WaveCameraData();
  const float dt = TimeManager::DeltaTime();
  Approach(goal, data.transInterpolateValue * dt, data.lookAtInterpolateValue * dt, data.transInterpolateValue);
}

CameraShot BattleCamera::Shown() const {
  return {cameraTarget->Transform().Position(), lookAtTarget->Transform().Position(), virtualCamera->fieldOfView};
}

void BattleCamera::Show(const CameraShot& shot) {
  cameraTarget->Transform().SetPosition(shot.position);
  lookAtTarget->Transform().SetPosition(shot.lookAt);
  virtualCamera->fieldOfView = shot.fov;
}

void BattleCamera::Approach(const CameraShot& shot, float positionShare, float lookAtShare, float fovShare) {
  const auto towards = [](auto from, auto to, float share) { return glm::mix(from, to, std::clamp(share, 0.f, 1.f)); };
  const CameraShot now = Shown();
  Show({towards(now.position, shot.position, positionShare), towards(now.lookAt, shot.lookAt, lookAtShare),
        towards(now.fov, shot.fov, fovShare)});
}

// ---- The entry

void BattleCamera::SetBattleEntryCamera(int positionNo) {
  constexpr size_t kFramedAllies = 4;
  isPauseUpdate = true;
  const auto* const own = mapView->GetBattleEntryCameraData(positionNo);
  const figures::BattleEntryCameraData& entry = own ? *own : CameraTuning().battleEntryCameraData;

  engine::Transform& base = baseCamera->Transform();
  const glm::vec3 party = allyTargets.IsEmpty() ? base.Position() : allyTargets.GetMeanOfFirst(kFramedAllies);
  base.SetPosition(glm::vec3(party.x, base.Position().y, party.z) + entry.lookAtOffset);
  base.SetLocalAngles(base.LocalAngles() + entry.angle);
  childCamera->Transform().SetLocalPosition(entry.posOffset);
  entryFov = entry.fov;
  Show({childCamera->Transform().Position(), base.Position(), PartyView(entry.fov)});
}

void BattleCamera::ResetBattleEntryCamera(int positionNo) {
  SetUpdatePause(false);
  UpdateCameraBaseMatrix(positionNo);
}

// ---- Between waves

void BattleCamera::InitializeTargetAllyWaveMove(const CameraTargets& allies, bool isForceAirDash) {
  airDasher = nullptr;
  for (const CameraTargetPtr& ally : allies) {
    if (ally->CanAirDash(isForceAirDash) && (!airDasher || ally->IsPlayer())) airDasher = ally;
  }
  if (!airDasher) return InitializeTargetAlly(allies, LocationType::EffectRoot);
  airDasher->AirDashStatus() = figures::WaveAirDashMoveStatus::None;
  InitializeTargetAlly({airDasher});
}

const WaveMoveSettingData::CameraData& BattleCamera::WaveCameraData() const {
  std::optional<AirDashPhase> phase;
  if (airDasher && !airDasher->IsReleased()) phase = static_cast<AirDashPhase>(airDasher->AirDashStatus());
  return WaveMoveSettingData::Get().GetCameraData(phase);
}

void BattleCamera::MoveWaveCamera() { waveMove = FollowWaveMove(); }

void BattleCamera::ResetWaveMoveCamera() {
  UpdateWaveCameraPosition();
  Show({waveGoal.position, waveGoal.lookAt, Shown().fov});
}

engine::Task<> BattleCamera::FollowWaveMove() {
  waveGoal = Shown();
  baseCamera->Transform().SetPosition(waveGoal.position);
  baseCamera->Transform().LookAt(waveGoal.lookAt);
  isWaveCameraUpdateRotate = true;

  const float wait = WaveMoveSettingData::Get().GetCameraTargetWait(airDasher != nullptr);
  for (float waited = 0; waited < wait; waited += TimeManager::DeltaTime()) co_await engine::NextFrame();
  while (waveTransition) {
    UpdateWaveCameraPosition();
    co_await engine::NextFrame();
  }
}

void BattleCamera::UpdateWaveCameraPosition() {
  const auto& data = WaveCameraData();
  engine::Transform& base = baseCamera->Transform();
  const glm::vec3 center = GetCenterPosition(true, false, false);
  // The camera only turns horizontally, and not while the characters stand still, because the motion of their running
  // would shake it.
  const glm::vec3 ahead{center.x, base.Position().y, center.z};
  constexpr float kLeastStep = 0.02f;
  if (isWaveCameraUpdateRotate && glm::distance(ahead, base.Position()) > kLeastStep) {
    base.LookAt(ahead);
    base.SetLocalAngles(base.LocalAngles() + data.targetOffsetAngles.Get());
  }
  base.SetPosition(center);
  childCamera->Transform().SetLocalPosition(data.targetOffset);
  waveGoal.position = childCamera->Transform().Position();
  waveGoal.lookAt = center + glm::vec3(0, data.targetHeight.Get(), 0);
}

// ---- Close-ups

void BattleCamera::StartVanishCamera(CameraTargetPtr character, std::function<void()> onStart,
                                     std::function<void()> onStop) {
  stopMotion.Start(StopMotionCamerType::Vanish, std::move(character), CameraTuning(), std::move(onStart),
                   std::move(onStop));
}

void BattleCamera::StartFinishCamera(CameraTargetPtr character, std::function<void()> onStart,
                                     std::function<void()> onStop) {
  stopMotion.Start(StopMotionCamerType::Finish, std::move(character), CameraTuning(), std::move(onStart),
                   std::move(onStop));
}

void BattleCamera::UpdateStopMotion() {
  if (const auto shot = stopMotion.Update(TimeManager::DeltaTime())) return Show(*shot);
  if (!cameraData) return;
  const glm::vec3 center = GetCenterPosition(false, true, false);
  goal.fov = cameraData->fov;
  Show({center + Turned(cameraData->posOffset + offsetCamera), center + Turned(cameraData->targetOffset), goal.fov});
}

}  // namespace battle
