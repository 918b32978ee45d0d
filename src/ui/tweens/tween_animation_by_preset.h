// The animation of one preset on one target.

#pragma once

#include "ui/tweens/tween_animation.h"
#include "ui/tweens/tween_target.h"

namespace ui {

class TweenAnimationByPreset : public engine::Component, public ITween {
 public:
  engine::Setting<TweenPreset> preset{this, "preset"};
  engine::Setting<TweenTarget> target{this, "target"};
  engine::Setting<bool> playAutomatically{this, "playAutomatically"};

  // Without a preset or a target there is nothing to play.
  float Duration() const override { return tween->Duration(); }
  bool IsPlaying() const override { return tween->IsPlaying(); }
  void Rewind() override { tween->Rewind(); }
  void Pause() override { tween->Pause(); }
  void Skip() override { tween->Skip(); }
  engine::Task<> Play() override { return tween->Play(); }

 protected:
  void Created() override;

 private:
  ITweenPtr tween = FakeTween::Instance();
};

}  // namespace ui
