#include "ui/sounds/mute.h"

#include "audio/sound.h"

namespace ui {

rx::Guard Mute() { return audio::Sound::Exists() ? rx::Guard(audio::Sound::Instance().Mute()) : rx::Guard(); }

}  // namespace ui
