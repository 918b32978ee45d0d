#include "engine/effects/particle_system.h"

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {

void ParticleSystem::Play() {
  if (!IsActiveAndEnabled()) return;
  playing = true;
  started = FrameLoop::Current().Time().game;
  seed = NextEffectSeed();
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

void ParticleSystem::CollectParticles(std::vector<Particle>& particles) const {
  if (!playing) return;
  const double time = FrameLoop::Current().Time().game - started;
  EffectMoment moment{.toWorld = Object().Transform().LocalToWorld(),
                      .time = time,
                      .length = loops ? std::numeric_limits<double>::infinity() : duration.Get(),
                      .seed = seed,
                      .tint = startColor.Evaluate(duration > 0 ? std::fmod(float(time) / duration, 1.f) : 0),
                      .defaultRate = rateOverTime};
  const size_t first = particles.size();
  for (const Emitter& emitter : emitters.Get()) {
    AddParticles(particles, emitter, moment);
    ++moment.seed;
  }
  for (size_t i = first; i < particles.size(); ++i)
    particles[i].color = particles[i].color * colorOverLifetime.Evaluate(particles[i].age);
}

void ParticleSystem::Enabled() {
  if (playsOnEnable) Play();
}

void ParticleSystem::Disabled() {
  end.Dispose();
  playing = false;
}

}  // namespace engine
