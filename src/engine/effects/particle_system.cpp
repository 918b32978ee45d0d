#include "engine/effects/particle_system.h"

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {

void ParticleSystem::Play() {
  if (!IsActiveAndEnabled()) return;
  playing = true;
  end.Dispose();
  if (!loops) end = FrameLoop::Current().AfterSeconds(duration, [this] { Stop(); });
}

void ParticleSystem::Stop() {
  end.Dispose();
  if (!std::exchange(playing, false) || stopAction != StopAction::Callback) return;
  for (Component* const component : Object().Components()) {
    if (auto* const handler = dynamic_cast<ParticleStoppedHandler*>(component)) handler->OnParticleSystemStopped();
  }
}

void ParticleSystem::Enabled() {
  if (playsOnEnable) Play();
}

void ParticleSystem::Disabled() {
  end.Dispose();
  playing = false;
}

}  // namespace engine
