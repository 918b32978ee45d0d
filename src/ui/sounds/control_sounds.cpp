#include "ui/sounds/control_sounds.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "ui/adapters/ui_behaviour_adapter.h"
#include "ui/sounds/in_build_se.h"

namespace ui {

void Play(SoundEffect sound) {
  if (sound != SoundEffect::None) Play(static_cast<InBuildSe>(sound));
}

void SeForControl::Created() {
  const auto play = [this](auto) { Play(soundEffect); };
  if (const auto* const button = Object().Get<engine::Button>()) {
    subscriptions << button->ObserveClick().Subscribe(play);
  } else if (const auto* const toggle = Object().Get<engine::Toggle>()) {
    subscriptions << toggle->ObserveOn().Skip(1).Subscribe(play);
  } else if (auto* const slider = Object().Get<engine::Slider>(); slider && slider->HasWholeNumbers()) {
    subscriptions << UIBehaviourAdapter(slider).ObservePointerUp().Subscribe(play);
  }
}

}  // namespace ui
