// Plays several tweens in parallel as one.

#pragma once

#include <vector>

#include "ui/tweens/i_tween.h"

namespace ui {

class TweenComposer : public ITween {
 public:
  explicit TweenComposer(std::vector<ITweenPtr> tweens) : tweens(std::move(tweens)) {}  // may contain null

  float Duration() const override;  // duration of the longest one
  bool IsPlaying() const override;
  void Rewind() override;
  void Pause() override;
  void Skip() override;
  // Completes when all tweens have ended. A failing one doesn't stop the others.
  engine::Task<> Play() override;

 private:
  std::vector<ITweenPtr> tweens;
};

}  // namespace ui
