// A highlight of a command button that fades out once, or pulses until it is stopped.

#pragma once

#include "engine/rx/observable.h"
#include "engine/scene/component.h"

namespace battle {

class CommandGlow : public engine::Component {
 public:
  void Play();
  void Stop();

 private:
  engine::Setting<bool> loops{this, "loops", false};
  engine::Setting<float> seconds{this, "seconds", 0.5f};
  engine::Setting<float> endScale{this, "endScale", 1};
  rx::SerialDisposable playing;
};

}  // namespace battle
