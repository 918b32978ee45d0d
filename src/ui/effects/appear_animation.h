// Fades and scales its object in whenever it becomes active. The theme's styles "appears" and "popsIn" contain it.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace ui {

class AppearAnimation : public engine::Component {
 public:
  bool IsPlaying() const { return isPlaying; }

 private:
  void Enabled() override;
  void Disabled() override;
  void ShowRatio(float ratio);

  engine::Setting<float> delay{this, "delay", 0};
  engine::Setting<float> duration{this, "duration", 0.25f};
  engine::Setting<float> startScale{this, "startScale", 1};
  rx::SerialDisposable playing;
  bool isPlaying = false;
};

// Tells whether an AppearAnimation on or below `root` is playing.
bool IsAppearing(const engine::Weak<engine::SceneObject>& root);
engine::Wait UntilAppeared(engine::SceneObject& root);

}  // namespace ui
