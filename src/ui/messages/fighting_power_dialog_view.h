// Shows a change of the player's combat power by counting to the new value, then fades out. Screens can have one in
// their layout; GeneralMessage shows the popup above all screens.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "engine/task/task.h"
#include "engine/values/color.h"

namespace engine {
class CanvasGroup;
class Image;
class LayoutElement;
class RectTransform;
class Text;
}  // namespace engine

namespace ui {

class FightingPowerDialogView : public engine::Component {
 public:
  FightingPowerDialogView();
  ~FightingPowerDialogView() override;

  virtual void SetValue(int start, int result, bool hidesIfUnchanged = false);
  void SetLightColor(const engine::Color& color);
  void SetWaitFadeStartTime(float seconds) { waitFadeStartTime = seconds; }
  // Restarts the animation for the next value.
  void ResetSequence();
  // Emits once after the fade-out.
  rx::Observable<rx::Unit> ObserveEnd() const { return observeEnd; }

 protected:
  void Started() override { ResetSequence(); }

 private:
  engine::Task<> Run();
  engine::Task<> Count();
  engine::Task<> FadeOut();
  void ShowTotal(int64_t value);

  engine::Ref<engine::Text> changeText{this, "changeText"}, diffText{this, "diffText"};
  engine::Ref<engine::SceneObject> upArrow{this, "upArrow"}, downArrow{this, "downArrow"};
  engine::Ref<engine::CanvasGroup> canvasGroup{this, "canvasGroup", engine::OnSelf, engine::Optional};
  engine::Ref<engine::LayoutElement> changeValueLayout{this, "changeValueLayout", engine::SameAs{"changeText"},
                                                       engine::Optional};
  engine::Ref<engine::RectTransform> changeValueRect{this, "changeValueRect", engine::SameAs{"changeText"}};
  engine::RefList<engine::Image> lights{this, "lights", 3, engine::Optional};
  engine::Setting<float> waitStartTime{this, "waitStartTime", 0.3f};
  engine::Setting<float> countTimeDuration{this, "countTimeDuration", 0.6f};
  engine::Setting<float> waitFadeStartTime{this, "waitFadeStartTime", 1};
  engine::Setting<float> waitEndTime{this, "waitEndTime", 0.5f};  // in which it fades; 0: it stays

  int startValue = 0, resultValue = 0;
  rx::Subject<rx::Unit> observeEnd;
  rx::SerialDisposable sequence;
};

// Creates a view for one change, which is destroyed after its fade-out.
FightingPowerDialogView& ShowFightingPower(engine::SceneObject& parent, int start, int result);

}  // namespace ui
