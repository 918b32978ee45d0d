#include "ui/sounds/in_build_music.h"

#include "audio/bgm_helper.h"

namespace ui {

void Play(InBuildBgm cue) {
  if (!audio::Sound::Exists()) return;
  audio::Sound::Instance().InBuildBgmPlayer().Play(static_cast<int>(cue));
}

void StopBgm() {
  if (audio::Sound::Exists()) audio::BgmHelper::Stop();
}

}  // namespace ui
