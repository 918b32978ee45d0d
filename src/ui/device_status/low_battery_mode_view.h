// A dark screen that saves power while battles repeat automatically. It shows the time and full inventories; a swipe to
// the right closes it:
//
//   if (auto* const screen = OpenLowBatteryMode()) {
//     subscriptions << screen->ContinueMode();                    // closes the screen when disposed
//     screen->Subscriptions() << screen->ObserveInputEndRequest().Subscribe(…);
//   }

#pragma once

#include "engine/graphics/sprite.h"
#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "engine/task/task.h"
#include "engine/ui/layout_values.h"
#include "engine/ui/pointer_events.h"

namespace engine {
class Button;
class CanvasGroup;
class Image;
class ParticleSystem;
class Text;
}  // namespace engine

namespace ui {

class TweenInvokerForWindow;

class LowBatteryModeView : public engine::Component,
                           public engine::BeginDragHandler,
                           public engine::DragHandler,
                           public engine::EndDragHandler {
 public:
  LowBatteryModeView();
  ~LowBatteryModeView() override;

  // Disposing the handle plays the closing animation and removes the screen.
  rx::Disposable ContinueMode();
  rx::Observable<rx::Unit> ObserveInputEndRequest() const { return endRequest; }
  rx::Observable<rx::Unit> ObserveInputOpenDialog() const;

  void EnableAlertLevelMax(bool isOn);
  void EnableAlertCharacterMax(bool isOn);
  void EnableAlertAccessoryMax(bool isOn);
  void EnableAlertBagMax(bool isOn);

  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

 protected:
  void Created() override;

 private:
  engine::Task<> Stay();
  void ShowTime();
  void ShowSwipe(float strength);  // 0 to 1
  float DragSpeed(const engine::PointerEvent& event) const;
  bool IsTracked(const engine::PointerEvent& event) const {
    return !isEndRequested && event.pointerId == dragPointerId;
  }

  engine::Ref<TweenInvokerForWindow> tweenInvoker{this, "tweenInvoker", engine::OnSelf, engine::Optional};
  engine::Setting<float> swipeDelta{this, "swipeDelta", 10};
  engine::Setting<float> swipeAngle{this, "swipeAngle", 90};
  engine::Setting<float> swipeSpeed{this, "swipeSpeed", 50};  // in units a second
  engine::Ref<engine::CanvasGroup> canvasEmblemEffect{this, "canvasEmblemEffect"};
  engine::Ref<engine::ParticleSystem> exitEffect{this, "exitEffect", engine::LaidOut{R"({ "loops": true })"}};
  engine::Setting<float> maxRateOverTime{this, "maxRateOverTime", 100};  // particles a second during a full swipe
  engine::Ref<engine::Button> dialogButton{this, "dialogButton"};
  engine::Ref<engine::Image> imageHourDigits2{this, "imageHourDigits2"};
  engine::Ref<engine::Image> imageHourDigits1{this, "imageHourDigits1"};
  engine::Ref<engine::Image> imageMinuteDigits2{this, "imageMinuteDigits2"};
  engine::Ref<engine::Image> imageMinuteDigits1{this, "imageMinuteDigits1"};
  engine::Setting<std::vector<engine::SpritePtr>> spriteNumbers{this, "spriteNumbers"};  // for the digits 0 to 9
  engine::Ref<engine::Text> clock{this, "clock", engine::Optional};  // used if there are no sprites for the digits
  engine::Ref<engine::SceneObject> objAlertLevelMax{this, "objAlertLevelMax"};
  engine::Ref<engine::SceneObject> objAlertCharacterMax{this, "objAlertCharacterMax"};
  engine::Ref<engine::SceneObject> objAlertAccessoryMax{this, "objAlertAccessoryMax"};
  engine::Ref<engine::SceneObject> objAlertBagMax{this, "objAlertBagMax"};

  static constexpr int kNoPointer = std::numeric_limits<int>::min();
  int dragPointerId = kNoPointer;
  double dragTime = 0;
  glm::vec2 lastMovement{0};
  bool isEndRequested = false;
  std::shared_ptr<bool> isActive = std::make_shared<bool>(true);
  rx::Subject<rx::Unit> endRequest;
};

// Null if there is no window.
LowBatteryModeView* OpenLowBatteryMode();

}  // namespace ui
