// Loads the built-in sounds and records the name of each cue that starts. Needs a frame loop.

#pragma once

#include "audio/sound.h"

namespace support {

struct HeardSounds {
  HeardSounds() {
    audio::Sound::Instance().LoadInBuild();
    subscriptions << engine::SoundDevice::Current().ObserveStarted().Subscribe(
        [this](const std::string& cue) { cues.push_back(cue); });
  }

  std::vector<std::string> cues;
  rx::CompositeDisposable subscriptions;
};

}  // namespace support
