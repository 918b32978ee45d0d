// Components for the sounds of controls. Layouts add them to a control's object:
//
//   "@components": [ { "@type": "SeForControl", "soundEffect": "Cancel" } ]
//
// SoundNewButtons() gives all other buttons the default sound.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace ui {

// The numbers are those of the built-in cue sheet.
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

// Plays when the button on its object is clicked, the toggle changes, or the slider with whole numbers is released.
class SeForControl : public engine::Component {
 protected:
  void Created() override;

 private:
  engine::Setting<SoundEffect> soundEffect{this, "soundEffect", SoundEffect::Decide};
};

// Plays when the player touches any other object, or a toggle that code changes too. Disabled controls are silent.
class SeForPointerClick : public engine::Component, public engine::PointerClickHandler {
 public:
  void OnPointerClick(engine::PointerEvent&) override;

 private:
  engine::Setting<SoundEffect> soundEffect{this, "soundEffect", SoundEffect::Decide};
};

// Until disposed, new buttons in layouts play Decide, unless they have another sound or their click has started one.
rx::Disposable SoundNewButtons();

}  // namespace ui
