#include "ui/sounds/sound_element_controller.h"

#include "engine/loop/frame_loop.h"

namespace ui {
namespace {

SePlayer& ElementPlayer() {
  static SePlayer player;
  return player;
}

void Play(const SoundElement& element) {
  if (!ElementPlayer()) return;
  ElementPlayer()(element.cue, element.volume > 0 ? std::optional(element.volume) : std::nullopt);
}

}  // namespace

void UseSe(SePlayer player) { ElementPlayer() = std::move(player); }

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
