#include "features/battle/sequence/presenters/direction_controller.h"

#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "features/battle/stage/camera/battle_camera.h"

namespace battle {
namespace {

// Calls `show` each frame with a progress that eases out from 0 to 1.
engine::Task<> EaseOut(float duration, std::function<void(float)> show) {
  for (float time = 0; time < duration; time += static_cast<float>(engine::FrameLoop::Current().Time().delta)) {
    const float left = 1 - time / duration;
    show(1 - left * left);
    co_await engine::NextFrame();
  }
  show(1);
}

}  // namespace

void DirectionController::Created() { virtualCamera->SetEnabled(false); }

void DirectionController::SetBase(const engine::Transform& base) {
  Object().Transform().SetPosition(base.Position());
  Object().Transform().SetRotation(base.Rotation());
}

StageMarker DirectionController::StandAt(float x, float z) const {
  const engine::Transform& base = Object().Transform();
  const glm::quat facingTheCamera = glm::angleAxis(glm::pi<float>(), glm::vec3(0, 1, 0));
  return {base.Position() + base.Rotation() * glm::vec3(x, 0, z) * standSpacing.Get(),
          base.Rotation() * facingTheCamera};
}

StageMarker DirectionController::GetAllyTransform(int allyCount, int index) const {
  const auto rank = static_cast<float>((index + 1) / 2);
  const float centring = allyCount % 2 == 0 ? 0.5f : 0;
  return StandAt((index % 2 == 1 ? -rank : rank) + centring, rank / 2);
}

StageMarker DirectionController::GetGimickTransform(int index) const {
  const float offset = static_cast<float>(index / 2) + 0.5f;
  return StandAt(index % 2 == 0 ? offset : -offset, 2.5f);
}

void DirectionController::PlayWinner(engine::CameraBrain& brain, int allyCount,
                                     const rx::Observable<bool>& isWinnerCameraZoom) {
  virtualCamera->fieldOfView = PartyView(fieldOfView.Get());
  virtualCamera->SetEnabled(true);
  brain.SetShot(virtualCamera.Get());
  Run(Swing(allyCount));
  RunOn(isWinnerCameraZoom.Where([](bool zooms) { return zooms; }).Take(1), [this] { return StartWinnerCameraZoom(); });
}

engine::Task<> DirectionController::Swing(int allyCount) {
  const glm::vec3 stepBack(0, 0, -distancePerAlly.Get() * static_cast<float>(allyCount - 1));
  return EaseOut(swingDuration, [this, stepBack](float progress) {
    engine::Transform& camera = virtualCamera->Object().Transform();
    camera.SetLocalPosition(glm::mix(cameraFrom.Get(), cameraTo.Get(), progress) + stepBack);
    camera.LookAt(Object().Transform().Position() + glm::vec3(0, lookAtHeight.Get(), 0));
  });
}

engine::Task<> DirectionController::StartWinnerCameraZoom() {
  return EaseOut(winnerFovAnimationDuration, [this](float progress) {
    virtualCamera->fieldOfView = PartyView(fieldOfView.Get() + winnerFovAdd.Get() * progress);
  });
}

}  // namespace battle
