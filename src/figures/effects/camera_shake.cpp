/*
 * Shakes the live virtual camera by swapping its noise setting and putting the old one back later.
 * The camera and its own noise are kept in one per-loop record, so there is a single shake at a
 * time.
 */
#include "figures/effects/camera_shake.h"

#include "engine/camera/camera.h"
#include "engine/camera/virtual_camera.h"
#include "engine/loop/per_loop.h"
#include "engine/scene/scene_object.h"

namespace figures {
namespace {

struct ShakenCamera {
  engine::Weak<engine::VirtualCamera> camera;
  std::optional<engine::CameraNoise> ownNoise;
};

}  // namespace

void CameraShake::StartShake(float strength) {
  // Must come first: otherwise a second shake on the same camera would save the shaking noise as
  // the camera's own.
  StopShake();
  const engine::Camera* const main = engine::Camera::Main();
  const auto* const brain = main ? main->Object().Get<engine::CameraBrain>() : nullptr;
  engine::VirtualCamera* const live = brain && brain->IsEnabled() ? brain->Live() : nullptr;
  if (!live) return;
  static const auto profile =
      std::make_shared<const engine::NoiseProfile>(engine::NoiseProfile{.amplitude = 0.03f, .frequency = 14});
  engine::PerLoop<ShakenCamera>() = {live, live->noise};
  live->noise = engine::CameraNoise{profile, strength};
}

void CameraShake::StopShake() {
  // Clearing the record makes a repeated stop do nothing.
  const ShakenCamera shaken = std::exchange(engine::PerLoop<ShakenCamera>(), {});
  if (shaken.camera) shaken.camera->noise = shaken.ownNoise;
}

}  // namespace figures
