// The music of menus, and the music ids of the master data.

#pragma once

#include <string>

#include "audio/sound.h"

namespace audio {

struct CueName {
  // For Sound::PlayBGM. An id below 10000 is a cue id of the main music sheet; from there on its hundreds tell the kind
  // of place, and ArgumentError if they tell none.
  static std::string ResolveBGM(uint32_t id);
};

struct BgmHelper {
  static constexpr char kHometownCueName[] = "bgm_twn_01";
  static constexpr char kGuildCueName[] = "bgm_mnu_04";

  static engine::Playback PlayHometown() { return Sound::Instance().InBuildBgmPlayer().Play(kHometownCueName); }
  static engine::Playback PlayGuild() { return Sound::Instance().InBuildBgmPlayer().Play(kGuildCueName); }
  // Downloaded music.
  static engine::Playback Play(int cueId) { return Sound::Instance().BgmPlayer().Play(cueId); }
  // The music of a row; 0 is none. What plays goes on if this client doesn't know the kind of place.
  static void PlayById(uint32_t musicId);
  // All music.
  static void Stop() { Sound::Instance().Stop(SoundType::Bgm); }
};

}  // namespace audio
