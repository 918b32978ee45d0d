#include "ui/sounds/sound_element_controller.h"

#include "audio/sound.h"
#include "engine/loop/frame_loop.h"

namespace ui {
namespace {

void Play(const SoundElement& element) {
  if (!audio::Sound::Exists()) return;
  const engine::Playback playback = audio::Sound::Instance().Play(audio::SoundType::Se, static_cast<int>(element.cue));
  if (element.volume > 0) playback.SetVolume(element.volume);  // the player's volume setting isn't changed
}

}  // namespace

void ReadValue(const engine::Layout& layout, SoundElement& element) {
  layout["cue"].Read(element.cue);
  if (const auto delay = layout["delay"]) delay.Read(element.delay);
  if (const auto volume = layout["volume"]) volume.Read(element.volume);
}

void SoundElementController::Enabled() {
  for (const SoundElement& element : soundElementList.Get()) {
    if (element.delay > 0)
      pending << engine::FrameLoop::Current().AfterSeconds(element.delay, [element] { Play(element); });
    else
      Play(element);
  }
}

}  // namespace ui
