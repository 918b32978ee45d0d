// Detects a tap anywhere in its rectangle, or on the back key while it is enabled.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Button;
}

namespace ui {

class ScreenTap : public engine::Component {
 public:
  ScreenTap();
  ~ScreenTap() override;

  void SetEnable(bool isEnabled);
  bool IsEnable() const;
  rx::Observable<rx::Unit> ObserveTap() const;

 private:
  engine::Ref<engine::Button> button{this, "button"};
  rx::SerialDisposable backKey;
};

// Enables a tap area while it exists, to let a tap skip an animation.
class TapToSkip {
 public:
  explicit TapToSkip(ui::ScreenTap& area);
  bool IsTapped() const { return isTapped; }

 private:
  mutable bool isTapped = false;  // mutable, as the tap also changes const objects
  rx::Guard listening, enabling;
};

}  // namespace ui
