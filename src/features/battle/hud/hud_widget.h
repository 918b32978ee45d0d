// The base class of the battle screen's views, with the widget headers that most of them need.

#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace battle {

class HudWidget : public engine::Component {
 public:
  virtual void SetActive(bool active) { Object().SetActive(active); }

 protected:
  static float FrameSeconds();
  static float BattleUiSeconds();  // the frame time at battle speed, or 0 while the battle UI is paused

  void SetAlpha(float alpha);
  void SetScale(float scale);
};

}  // namespace battle
