// The time and the battery level in the status bar. Both update themselves.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Text;
}  // namespace engine

namespace ui {

class ClockView : public engine::Component {
 public:
  ClockView();
  ~ClockView() override;

 private:
  void Update() override;

  engine::Ref<engine::Text> timeText{this, "timeText"};
  int64_t shownMinute = -1;
};

class BatteryView : public engine::Component {
 public:
  BatteryView();
  ~BatteryView() override;

 private:
  void Created() override;

  engine::Ref<engine::SceneObject> unknownObject{this, "unknownObject"};
  engine::Ref<engine::SceneObject> lowObject{this, "lowObject"};
  engine::Ref<engine::SceneObject> middleObject{this, "middleObject"};
  engine::Ref<engine::SceneObject> highObject{this, "highObject"};
};

}  // namespace ui
