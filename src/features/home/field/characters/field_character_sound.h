// Plays footsteps for the animation events "WalkFootStep" and "RunFootStep".

#pragma once

#include "audio/sound.h"
#include "engine/animation/animation_clip.h"
#include "engine/scene/component.h"

namespace home {

class FieldCharacterSound : public engine::Component, public engine::AnimationEventHandler {
 public:
  void OnAnimationEvent(const engine::AnimationEvent& event) override {
    constexpr int kRunCue = 30, kWalkCue = 31;
    if (event.name == "WalkFootStep") audio::Sound::Instance().PlaySE(kWalkCue);
    if (event.name == "RunFootStep") audio::Sound::Instance().PlaySE(kRunCue);
  }
};

}  // namespace home
