// Sparks and smoke. Nothing is drawn without a device, but it takes its time and can tell its end.

#pragma once

#include "engine/animation/gradient.h"
#include "engine/scene/component.h"

namespace engine {

// Hears of the particle system on its object, if that one says so.
class ParticleStoppedHandler {
 public:
  virtual ~ParticleStoppedHandler() = default;
  virtual void OnParticleSystemStopped() = 0;
};

class ParticleSystem : public Component {
 public:
  enum class StopAction { None, Callback };

  void Play();
  void Stop();
  bool IsPlaying() const { return playing; }

  Setting<StopAction> stopAction{this, "stopAction", StopAction::None};
  Setting<float> duration{this, "duration", 1};
  Setting<bool> loops{this, "loops"};
  Setting<bool> playsOnEnable{this, "playsOnEnable", true};
  float rateOverTime = 10;  // particles a second
  Gradient startColor, colorOverLifetime;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  bool playing = false;
  rx::Disposable end;
};

}  // namespace engine
