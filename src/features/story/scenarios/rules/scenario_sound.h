// Plays a scenario's sounds and remembers them, so that the script can stop them.

#pragma once

#include <string>
#include <vector>

#include "engine/sound/sound_device.h"

namespace story {

class ScenarioSound {
 public:
  // `group` is "Bgm", "Se" or "Voice". The cue is the file's name without folders and extension.
  void Play(const std::string& group, const std::string& file);
  // Stops the matching sounds; an empty argument matches all.
  void Stop(const std::string& group = {}, const std::string& file = {});
  bool IsPlaying(const std::string& group) const;

 private:
  struct Started {
    std::string group, file;
    engine::Playback playback;
    bool IsOver() const { return playback.Status() == engine::PlaybackStatus::Removed; }
  };
  std::vector<Started> started;
};

}  // namespace story
