/*
 * Lets the enabled virtual cameras steer the object of a CameraBrain. On each late update the
 * brain chooses one, aims it, and copies or blends its view into its own transform and, if there
 * is one, its Camera. Virtual cameras register in a list per loop, which Choose reads.
 */
#include "engine/camera/virtual_camera.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/camera/camera.h"
#include "engine/loop/per_loop.h"
#include "engine/values/mix.h"

namespace engine {
namespace {

struct VirtualCameras {
  std::vector<VirtualCamera*> on;
  uint64_t turns = 0;
};

// Adds three oscillations whose frequencies have no common period.
glm::vec3 Tremble(const CameraNoise& noise, double time) {
  if (!noise.profile) return glm::vec3(0);
  const auto swing = [&](double factor) {
    return static_cast<float>(std::sin(time * 2 * M_PI * noise.profile->frequency * noise.frequencyGain * factor));
  };
  return glm::vec3(swing(1), swing(1.31), swing(0.77)) * noise.profile->amplitude * noise.amplitudeGain;
}

}  // namespace

void VirtualCamera::Enabled() {
  auto& cameras = PerLoop<VirtualCameras>();
  turn = ++cameras.turns;
  cameras.on.push_back(this);
}

void VirtualCamera::Disabled() { std::erase(PerLoop<VirtualCameras>().on, this); }

void VirtualCamera::Aim() {
  Transform& place = Object().Transform();
  if (follow) place.SetPosition(follow->Transform().Position());
  if (!lookAt) return;
  // Measured after following, so that the aim fits the new position.
  const glm::vec3 way = lookAt->Transform().Position() - place.Position();
  if (glm::dot(way, way) > 0) place.SetRotation(LookRotation(way));
}

void CameraBrain::Enabled() {
  frames = FrameLoop::Current().Every(Phase::LateUpdate, [this] { Move(); });
}

void CameraBrain::Disabled() { frames.Dispose(); }

VirtualCamera* CameraBrain::Choose() const {
  if (shot) return shot.Get();
  const auto& on = PerLoop<VirtualCameras>().on;
  // The highest priority wins, and among equal ones the camera enabled last, as its `turn` is
  // larger.
  const auto first = std::ranges::max_element(
      on, {}, [](const VirtualCamera* camera) { return std::pair(camera->priority.Get(), camera->turn); });
  return first == on.end() ? nullptr : *first;
}

void CameraBrain::Move() {
  VirtualCamera* const next = Choose();
  if (!next) return;
  if (live != next) {
    // Blending needs a picture to start from and a time above 0 to divide by. Changes into or out
    // of a shot cut as well.
    const bool cuts = !live || shot || inShot || blendSeconds <= 0;
    const Activation change{next, std::exchange(live, next)};
    // Starts from the last picture shown, even one in the middle of a blend, so that the view
    // doesn't jump.
    from = shown;
    blend = cuts ? 1 : 0;
    inShot = static_cast<bool>(shot);
    activated.OnNext(change);
    // A subscriber may have changed `live`, and `next` is then outdated.
    if (live != next) return;
  }

  const FrameTime& time = FrameLoop::Current().Time();
  next->Aim();
  const Transform& place = next->Object().Transform();
  shown = {place.Position(), place.Rotation(), next->fieldOfView};
  // Turned into the camera's own axes, and added before blending so that the trembling fades in.
  if (next->noise) shown.position += shown.rotation * Tremble(*next->noise, time.game);
  if (blend < 1) {
    blend = std::min(1.f, blend + static_cast<float>(time.delta) / blendSeconds);
    // Eases in and out: a quarter of the time gives about 0.16 of the way, half gives 0.5.
    const float part = blend * blend * (3 - 2 * blend);
    shown = {Mix(from.position, shown.position, part), Mix(from.rotation, shown.rotation, part),
             Mix(from.fieldOfView, shown.fieldOfView, part)};
  }
  Object().Transform().SetPosition(shown.position);
  Object().Transform().SetRotation(shown.rotation);
  if (auto* const camera = Object().Get<Camera>()) camera->fieldOfView = shown.fieldOfView;
}

}  // namespace engine
