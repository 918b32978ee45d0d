// Plays the music of menus, and converts music ids in the master data.

#pragma once

#include <string>

#include "audio/sound.h"

namespace audio {

struct CueName {
  // Returns the cue name for Sound::PlayBGM. An id below 10000 is a cue id of the main music sheet. In higher ids, the
  // hundreds are the kind of place; throws ArgumentError for an unknown one.
  static std::string ResolveBGM(uint32_t id);
};

struct BgmHelper {
  static constexpr char kHometownCueName[] = "bgm_twn_01";
  static constexpr char kGuildCueName[] = "bgm_mnu_04";

  static engine::Playback PlayHometown() { return Sound::Instance().InBuildBgmPlayer().Play(kHometownCueName); }
  static engine::Playback PlayGuild() { return Sound::Instance().InBuildBgmPlayer().Play(kGuildCueName); }
  // Plays downloaded music.
  static engine::Playback Play(int cueId) { return Sound::Instance().BgmPlayer().Play(cueId); }
  // Plays the music in a row's `bgm_id`. With 0, or for an unknown kind of place, the current music continues.
  static void PlayById(uint32_t musicId);
  // Stops all music.
  static void Stop() { Sound::Instance().Stop(SoundType::Bgm); }
};

}  // namespace audio
