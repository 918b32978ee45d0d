// Makes audible what the SoundDevice plays. The device's virtual time stays the truth: this only follows it, once a
// frame, so the game behaves the same without it.

#pragma once

#include <memory>

namespace engine {

class SoundOutput {
 public:
  // Needs the frame loop. Without an audio device it stays silent.
  SoundOutput();
  ~SoundOutput();

  bool IsAudible() const { return state != nullptr; }

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace engine
