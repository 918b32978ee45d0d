// A line of text that appears and disappears automatically.

#pragma once

#include <string>

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Text;
}

namespace ui {

class TweenInvokerForWindow;

// Plays the opening or closing animation. Without an animation it waits for a frame.
engine::Task<> PlayEnter(engine::Weak<TweenInvokerForWindow> invoker);
engine::Task<> PlayExit(engine::Weak<TweenInvokerForWindow> invoker);

class GeneralMessageView : public engine::Component {
 public:
  GeneralMessageView();
  ~GeneralMessageView() override;

  void SetText(const std::string& value);
  engine::Task<> ShowAsync() const;
  engine::Task<> HideAsync() const;
  // For screens with their own view: shows the text until it is hidden by a call.
  void Show();
  void Hide();

 private:
  engine::Ref<TweenInvokerForWindow> invoker{this, "invoker", engine::OnSelf, engine::Optional};
  engine::Ref<engine::Text> text{this, "text"};
};

}  // namespace ui
