// Lets the player select the graphics quality, and warns if it is too high for the device.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
}

namespace ui {
class RadioButtonGroup;
class TweenInvokerForWindow;
}  // namespace ui

namespace home {

class GraphicsDialog : public engine::Component {
 public:
  GraphicsDialog();
  ~GraphicsDialog() override;

  void Show();
  void Hide();
  rx::Observable<rx::Unit> ObserveDecided() const { return decided; }  // emits after the selection was applied

 protected:
  void Started() override;

 private:
  void Select(int quality);

  engine::Ref<ui::TweenInvokerForWindow> Main{this, "Main"};
  engine::Ref<ui::RadioButtonGroup> buttons{
      this, "buttons", engine::Under{"Main"},
      engine::LaidOut{R"({ "radioButtons": 4 })"}};  // one for each graphics tier, from the lowest
  engine::Ref<engine::Button> decideButton{this, "decideButton", engine::Under{"Main"}};
  engine::Ref<engine::SceneObject> warning{this, "warning", engine::Under{"Main"}};

  int selectedQuality = -1, recommendedQuality = 0;
  rx::Subject<rx::Unit> decided;
  rx::SerialDisposable backKey;
};

}  // namespace home
