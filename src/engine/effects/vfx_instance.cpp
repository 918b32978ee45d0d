#include "engine/effects/vfx_instance.h"

#include <limits>

#include "engine/loop/per_loop.h"

namespace engine {
namespace {

struct Effects {
  float timeScale = 1;
};

constexpr double kFramesASecond = 60;

}  // namespace

void VfxInstance::SetTimeScale(float scale) { PerLoop<Effects>().timeScale = scale; }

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
    left -= passed * kFramesASecond * playSpeed * PerLoop<Effects>().timeScale;
    if (left <= 1e-6) Stop();
  }
  TellStopped();
}

void VfxInstance::TellStopped() {
  if (!std::exchange(ended, false)) return;
  if (const auto run = std::exchange(onStopped, nullptr)) run(*this);
}

}  // namespace engine
