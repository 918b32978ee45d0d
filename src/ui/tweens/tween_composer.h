// Several tweens side by side, played as one.

#pragma once

#include <vector>

#include "ui/tweens/i_tween.h"

namespace ui {

class TweenComposer : public ITween {
 public:
  explicit TweenComposer(std::vector<ITweenPtr> tweens) : tweens(std::move(tweens)) {}  // some may be missing

  float Duration() const override;  // of the longest
  bool IsPlaying() const override;
  void Rewind() override;
  void Pause() override;
  void Skip() override;
  // Done when all are; one that fails stops none of the others.
  engine::Task<> Play() override;

 private:
  std::vector<ITweenPtr> tweens;
};

}  // namespace ui
