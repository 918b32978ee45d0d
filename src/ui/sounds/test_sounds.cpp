#include "ui/sounds/test_sounds.h"

#include "audio/sound.h"

namespace ui {

void Play(TestSound sound) {
  if (!audio::Sound::Exists()) return;
  audio::Sound& sounds = audio::Sound::Instance();
  sound == TestSound::Se ? sounds.GetSePlayer("test_se").Play("test_se")
                         : sounds.GetVoicePlayer("test_voice").Play("test_voice");
}

}  // namespace ui
