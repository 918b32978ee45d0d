// How loud the player wants to hear what, in percent.

#pragma once

namespace app {

struct SoundVolumes {
  int se = 80, bgm = 80, voices = 80;

  // Those kept on this device.
  static SoundVolumes Saved();
  // The same, and they are heard from now on.
  static SoundVolumes Restore();
  // Heard from now on too, and kept.
  void Apply() const;

  bool operator==(const SoundVolumes&) const = default;
};

}  // namespace app
