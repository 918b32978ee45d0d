#include "ui/sounds/mute.h"

#include "audio/movie.h"
#include "audio/sound.h"

namespace ui {

rx::Guard Mute() {
  if (!audio::Sound::Exists()) return {};
  const auto both = std::make_shared<rx::CompositeDisposable>();
  *both << audio::Sound::Instance().Mute() << audio::Movie::Mute();
  return rx::Guard([both] { both->Dispose(); });
}

}  // namespace ui
