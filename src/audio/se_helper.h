// Common sound effects of the user interface.

#pragma once

#include "audio/sound.h"

namespace audio {

struct SeHelper {
  static engine::Playback Ok() { return Play(2); }
  static engine::Playback Cancel() { return Play(3); }
  static engine::Playback Reject() { return Play(4); }
  static engine::Playback Select() { return Play(5); }
  static engine::Playback DeSelect() { return Play(6); }
  static engine::Playback SubMenuOpen() { return Play(7); }
  static engine::Playback SubMenuClose() { return Play(8); }
  static engine::Playback Tab() { return Play(10); }
  static engine::Playback StrongSelect() { return Play(11); }
  static engine::Playback GuildBid() { return Play(10466); }
  static engine::Playback BattleStart() { return Play(10494); }

  // Stops all sound effects, not only these.
  static void Stop() { Sound::Instance().Stop(SoundType::Se); }

 private:
  static engine::Playback Play(int cueId) { return Sound::Instance().PlayInBuildSE(cueId); }
};

}  // namespace audio
