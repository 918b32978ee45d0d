#include "engine/effects/vfx_instance.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>
#include <limits>

#include "engine/loop/per_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

struct Effects {
  float timeScale = 1;
  bool isLowSpec = false;
};

constexpr double kFramesASecond = 60;

// 1 for the axes that it follows, by VfxHandling.
constexpr glm::vec3 kFollowedAxes[] = {{1, 1, 1}, {0, 0, 0}, {0, 1, 1}, {1, 0, 1},
                                       {1, 1, 0}, {0, 0, 1}, {1, 0, 0}, {0, 1, 0}};

}  // namespace

void VfxInstance::SetTimeScale(float scale) { PerLoop<Effects>().timeScale = scale; }

void VfxInstance::SetLowSpecMode(bool value) { PerLoop<Effects>().isLowSpec = value; }

void VfxInstance::Created() {
  for (const auto& name : senders.Get()) senderBindPoints.push_back({name});
  for (const auto& name : receivers.Get()) receiverBindPoints.push_back({name});
}

bool VfxInstance::Begin(int trigger) {
  const auto& lengths = lifeLengths.Get();
  const auto index = static_cast<size_t>(trigger);
  if (!IsActiveAndEnabled() || trigger < 0 || (!lengths.empty() && index >= lengths.size())) return false;
  const double length = lengths.empty() ? kFramesASecond : lengths[index];
  left = length < 0 ? std::numeric_limits<double>::infinity() : length;
  seen = FrameLoop::Current().Time().game;
  played = 0;
  part = trigger;
  seed = NextEffectSeed();
  playing = true;
  ended = false;
  return true;
}

void VfxInstance::Stop() { ended = std::exchange(playing, false) || ended; }

void VfxInstance::SetShown(int index, bool shown) {
  const uint32_t bit = 1u << index;
  hidden = shown ? hidden & ~bit : hidden | bit;
}

void VfxInstance::Enabled() {
  frames = FrameLoop::Current().Every(Phase::Animation, [this] { Advance(); });
}

void VfxInstance::Disabled() {
  frames.Dispose();
  Stop();
  TellStopped();
}

void VfxInstance::Advance() {
  const double now = FrameLoop::Current().Time().game, passed = now - std::exchange(seen, now);
  if (playing) {
    const double step = passed * kFramesASecond * playSpeed * PerLoop<Effects>().timeScale;
    left -= step;
    played += step;
    if (left <= 1e-6) Stop();
  }
  TellStopped();
}

std::optional<glm::mat4> VfxInstance::BetweenBindPoints() const {
  const auto isBound = [](const VfxBindPoint& point) { return static_cast<bool>(point.target); };
  const auto from = std::ranges::find_if(senderBindPoints, isBound),
             to = std::ranges::find_if(receiverBindPoints, isBound);
  if (from == senderBindPoints.end() || to == receiverBindPoints.end()) return {};
  const glm::vec3 start = from->target->Transform().Position(), way = to->target->Transform().Position() - start;
  const float length = glm::length(way);
  const glm::quat rotation = length > 0 ? LookRotation(way) : glm::quat(1, 0, 0, 0);
  return glm::scale(glm::translate(glm::mat4(1), start) * glm::mat4_cast(rotation), {1, 1, length});
}

glm::mat4 VfxInstance::ToWorld() const {
  if (const auto between = BetweenBindPoints()) return *between;
  const Transform& place = Object().Transform();
  const glm::mat4 moved = glm::translate(glm::mat4(1), place.Position());
  if (ignoresTransform) return moved;
  const glm::quat rotation = RotationFromAngles(place.Angles() * kFollowedAxes[int(rotationHandling)]);
  return glm::scale(moved * glm::mat4_cast(rotation),
                    glm::mix(glm::vec3(1), place.Scale(), kFollowedAxes[int(scalingHandling)]));
}

void VfxInstance::CollectParticles(std::vector<Particle>& particles) const {
  if (!playing || hidden != 0) return;
  EffectMoment moment{ToWorld(), played / kFramesASecond, (played + left) / kFramesASecond, seed, color};
  moment.density = PerLoop<Effects>().isLowSpec ? 0.5f : 1;
  for (const Emitter& emitter : emitters.Get()) {
    if (emitter.trigger == part) AddParticles(particles, emitter, moment);
    ++moment.seed;
  }
}

void VfxInstance::TellStopped() {
  if (!std::exchange(ended, false)) return;
  if (const auto run = std::exchange(onStopped, nullptr)) run(*this);
}

}  // namespace engine
