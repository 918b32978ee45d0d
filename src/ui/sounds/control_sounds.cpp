#include "ui/sounds/control_sounds.h"

#include "audio/sound.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "ui/adapters/ui_behaviour_adapter.h"
#include "ui/sounds/in_build_se.h"

namespace ui {
namespace {

class UsualClickSound : public engine::Component {
  void Created() override {
    subscriptions << Object().Get<engine::Button>()->ObserveBeforeClick().Subscribe([](auto) {
      if (!audio::Sound::Exists()) return;
      const auto play = [before = audio::Sound::Instance().InterfaceSoundCount()] {
        if (audio::Sound::Exists() && audio::Sound::Instance().InterfaceSoundCount() == before)
          Play(SoundEffect::Decide);
      };
      engine::FrameLoop::Current().AfterFrames(1, play).Forget();
    });
  }
};

}  // namespace

void Play(SoundEffect sound) {
  if (sound != SoundEffect::None) Play(static_cast<InBuildSe>(sound));
}

void SeForControl::Created() {
  const auto play = [this](auto) { Play(soundEffect); };
  if (const auto* const button = Object().Get<engine::Button>()) {
    subscriptions << button->ObserveBeforeClick().Subscribe(play);
  } else if (const auto* const toggle = Object().Get<engine::Toggle>()) {
    subscriptions << toggle->ObserveOn().Skip(1).Subscribe(play);
  } else if (auto* const slider = Object().Get<engine::Slider>(); slider && slider->HasWholeNumbers()) {
    const auto isUsable = [slider](auto) { return slider->IsUsable(); };  // the adapter ignores canvas groups
    subscriptions << UIBehaviourAdapter(slider).ObservePointerUp().Where(isUsable).Subscribe(play);
  }
}

void SeForPointerClick::OnPointerClick(engine::PointerEvent&) {
  const auto* const control = Object().Get<engine::Selectable>();
  if (!control || control->IsUsable()) Play(soundEffect);
}

rx::Disposable SoundNewButtons() {
  return engine::ObserveNewButtons().Subscribe([](engine::Button* button) {
    auto& object = button->Object();
    if (!object.Get<SeForControl>() && !object.Get<SeForPointerClick>()) object.Add<UsualClickSound>();
  });
}

}  // namespace ui
