// A particle system for sparks and smoke. It reports its end even if it isn't drawn.

#pragma once

#include "engine/effects/emitter.h"

namespace engine {

// Notified when the particle system on the same object ends, if that has its notification turned on.
class ParticleStoppedHandler {
 public:
  virtual ~ParticleStoppedHandler() = default;
  virtual void OnParticleSystemStopped() = 0;
};

class ParticleSystem : public ParticleSource {
 public:
  enum class StopAction { None, Callback };

  void Play();
  void Stop();
  bool IsPlaying() const { return playing; }
  void CollectParticles(std::vector<Particle>& particles) const override;

  Setting<StopAction> stopAction{this, "stopAction", StopAction::None};
  Setting<float> duration{this, "duration", 1};
  Setting<bool> loops{this, "loops"};
  Setting<bool> playsOnEnable{this, "playsOnEnable", true};
  Setting<std::vector<Emitter>> emitters{this, "emitters"};
  float rateOverTime = 10;                 // particles a second, for emitters without burst and rate
  Gradient startColor, colorOverLifetime;  // multiply the emitters' colours

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  bool playing = false;
  double started = 0;
  uint32_t seed = 0;
  rx::Disposable end;
};

}  // namespace engine
