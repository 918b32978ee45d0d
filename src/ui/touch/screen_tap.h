// Catches a tap anywhere in its rectangle. While it is enabled, the back key is a tap too.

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

// Enables the area for its own life, to let a tap skip an animation.
class TapToSkip {
 public:
  explicit TapToSkip(ui::ScreenTap& area);
  bool IsTapped() const { return isTapped; }

 private:
  mutable bool isTapped = false;  // the tap comes to constant objects too
  rx::Guard listening, enabling;
};

}  // namespace ui
