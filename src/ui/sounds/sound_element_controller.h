// Plays a few sounds, each after its delay, whenever its object is shown.

#pragma once

#include <functional>
#include <optional>

#include "engine/scene/component.h"

namespace ui {

// Plays a sound effect by its number, by default as loud as the player wants them.
using SePlayer = std::function<void(uint32_t cue, std::optional<float> volume)>;
// Whoever has the sounds plays them from now on. Until then it is quiet.
void UseSe(SePlayer player);

struct SoundElement {
  float delay = 0;   // seconds
  float volume = 0;  // 0: as usual
  uint32_t cue = 0;
};
void ReadValue(const engine::Layout& layout, SoundElement& element);

class SoundElementController : public engine::Component {
 protected:
  void Enabled() override;
  void Disabled() override { pending.Clear(); }

 private:
  engine::Setting<std::vector<SoundElement>> soundElementList{this, "soundElementList"};
  rx::CompositeDisposable pending;
};

}  // namespace ui
