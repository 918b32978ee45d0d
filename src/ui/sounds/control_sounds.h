// Sounds of controls, chosen in the layout beside them:
//
//   "@components": [ { "@type": "SeForControl", "soundEffect": "Cancel" } ]
//
// SoundNewButtons() gives all other buttons the usual one.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace ui {

// By their numbers in the built-in cue sheet.
enum class SoundEffect {
  None = 0,
  Decide = 2,
  Cancel,
  Reject,
  Select,
  Scroll,
  OpenSubMenu,
  CloseSubMenu,
  YesDialog,
  SelectTab,
  StrongSelect,
};
void Play(SoundEffect sound);

// When the button beside it is clicked, the toggle changes, or the slider with whole numbers is released.
class SeForControl : public engine::Component {
 protected:
  void Created() override;

 private:
  engine::Setting<SoundEffect> soundEffect{this, "soundEffect", SoundEffect::Decide};
};

// When anything else is touched.
class SeForPointerClick : public engine::Component, public engine::PointerClickHandler {
 public:
  void OnPointerClick(engine::PointerEvent&) override { Play(soundEffect); }

 private:
  engine::Setting<SoundEffect> soundEffect{this, "soundEffect", SoundEffect::Decide};
};

// Until it is disposed, buttons that a layout makes play Decide, unless they have a sound beside them or the click
// started one.
rx::Disposable SoundNewButtons();

}  // namespace ui
