// The player's volume settings, in percent.

#pragma once

namespace app {

struct SoundVolumes {
  int se = 80, bgm = 80, voices = 80;

  // Reads the saved volumes.
  static SoundVolumes Saved();
  // Reads the saved volumes and applies them.
  static SoundVolumes Restore();
  // Applies and saves the volumes.
  void Apply() const;

  bool operator==(const SoundVolumes&) const = default;
};

}  // namespace app
