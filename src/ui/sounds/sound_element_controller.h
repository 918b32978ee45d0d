// Plays several sounds with delays whenever its object becomes active.

#pragma once

#include "engine/scene/component.h"

namespace ui {

struct SoundElement {
  float delay = 0;   // seconds
  float volume = 0;  // 0 uses the default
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
