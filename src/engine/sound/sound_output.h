// Plays the sounds of the SoundDevice. It only follows the device's time once a frame, so the game behaves the same
// without it.

#pragma once

#include <memory>

namespace engine {

class SoundOutput {
 public:
  // Requires a frame loop. Without an audio device it stays silent.
  SoundOutput();
  ~SoundOutput();

  bool IsAudible() const { return state != nullptr; }

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace engine
