#include "ui/sounds/in_build_se.h"

#include "audio/sound.h"

namespace ui {

void Play(InBuildSe cue) {
  if (audio::Sound::Exists()) audio::Sound::Instance().PlayInBuildSE(static_cast<int>(cue));
}

}  // namespace ui
