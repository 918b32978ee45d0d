// A band at the top of the screen through which single-line texts move, such as news about other players.

#pragma once

#include <deque>
#include <string>

#include "app/singleton.h"
#include "engine/rx/property.h"
#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Text;
}  // namespace engine

namespace ui {

class TweenInvokerForWindow;

class GeneralMarqueeView : public engine::Component {
 public:
  GeneralMarqueeView();
  ~GeneralMarqueeView() override;

  // Completes when the text has left the band.
  engine::Task<> ShowMessage(std::string message);
  engine::Task<> PlayAnimationForEnter() const;
  engine::Task<> PlayAnimationForExit() const;

 private:
  engine::Ref<engine::Text> text{this, "text"};
  engine::Ref<TweenInvokerForWindow> tweenInvoker{this, "tweenInvoker", engine::OnSelf, engine::Optional};
  engine::Setting<float> speed{this, "speed", 200};  // in units a second
};

class GeneralMarquee : public app::Singleton<GeneralMarquee> {
 public:
  GeneralMarquee();

  // Appends a text to those that are waiting. It is dropped while the band is suspended, and when the scene changes.
  void Post(std::string text);
  void Enable(bool value) { isEnable = value; }
  bool IsEnable() const { return isEnable.Value(); }
  // Suspends the band until the last guard is released.
  rx::Guard Suspend();

 private:
  engine::Task<> Run();
  void Reset();

  std::deque<std::string> messages;
  rx::ReactiveProperty<bool> isEnable{true};
  std::shared_ptr<rx::ReactiveProperty<int>> suspendRequest = std::make_shared<rx::ReactiveProperty<int>>(0);
  rx::CompositeDisposable subscriptions;
  engine::Task<> running;
};

}  // namespace ui
