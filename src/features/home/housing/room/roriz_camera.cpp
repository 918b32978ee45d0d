#include "features/home/housing/room/roriz_camera.h"

#include "engine/camera/field_of_view.h"
#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"

namespace home {
namespace {

constexpr int kActivePriority = 110, kNonActivePriority = 100;

}  // namespace

std::array<engine::VirtualCamera*, 3> RorizCamera::Framings() const {
  return {&*cameraDefault, &*cameraSettingInterior, &*cameraSettingItem};
}

void RorizCamera::Created() {
  brain = mainCamera->Object().Add<engine::CameraBrain>();
  brain->blendSeconds = blendSeconds.Get();
  restPosition = cameraDefault->Object().Transform().Position();
  std::ranges::transform(Framings(), fieldsOfView.begin(), [](auto* framing) { return framing->fieldOfView.Get(); });
  cameraDefault->priority = kActivePriority;
}

engine::Task<> RorizCamera::SetMode(RorizConstants::ViewMode mode) {
  using enum RorizConstants::ViewMode;
  if (mode == UIInvisible) co_return;
  for (auto* const framing : Framings()) framing->priority = kNonActivePriority;
  auto& chosen = mode == InteriorSetting     ? *cameraSettingInterior
                 : mode == SummonItemSetting ? *cameraSettingItem
                                             : *cameraDefault;
  chosen.priority = kActivePriority;
  co_await engine::Frames(2);  // the camera brain starts its transition late in a frame
  co_await engine::Until([brain = brain] { return !brain || !brain->IsBlending(); });
}

rx::Guard RorizCamera::UseDirectingCamera() {
  brain->SetShot(cameraDirecting.Get());
  return rx::Guard([brain = brain] {
    if (brain) brain->SetShot(nullptr);
  });
}

void RorizCamera::Update() {
  const auto framings = Framings();
  for (size_t i = 0; i < framings.size(); ++i)
    framings[i]->fieldOfView = engine::FitFieldOfView(fieldsOfView[i], mainCamera->Aspect());
  if (targetObject) FollowTarget();
}

void RorizCamera::FollowTarget() {
  constexpr double kRate = 5, kRestDistance = 0.002;
  engine::Transform& place = cameraDefault->Object().Transform();
  const glm::vec3 way = restPosition + targetObject->Transform().Position() * followShare.Get() - place.Position();
  if (glm::length(way) < kRestDistance) return;
  const double share = 1 - std::exp(-kRate * engine::FrameLoop::Current().Time().delta);
  place.SetPosition(place.Position() + way * static_cast<float>(share));
}

}  // namespace home
