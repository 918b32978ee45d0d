// A line of text that comes and goes by itself.

#pragma once

#include <string>

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Text;
}

namespace ui {

class TweenInvokerForWindow;

// The way in and out of a view that may have no animations: then each takes a frame.
engine::Task<> PlayEnter(engine::Weak<TweenInvokerForWindow> invoker);
engine::Task<> PlayExit(engine::Weak<TweenInvokerForWindow> invoker);

class GeneralMessageView : public engine::Component {
 public:
  GeneralMessageView();
  ~GeneralMessageView() override;

  void SetText(const std::string& value);
  engine::Task<> ShowAsync() const;
  engine::Task<> HideAsync() const;
  // For screens that have one of their own: it stays until it is told to go.
  void Show();
  void Hide();

 private:
  engine::Ref<TweenInvokerForWindow> invoker{this, "invoker", engine::OnSelf, engine::Optional};
  engine::Ref<engine::Text> text{this, "text"};
};

}  // namespace ui
