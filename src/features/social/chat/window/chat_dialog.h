// The chat window: a panel at one side of the screen. The rest of the screen stays usable.

#pragma once

#include "engine/ui/button.h"
#include "features/social/chat/rules/chat_setting.h"
#include "features/social/chat/window/chat_view.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace social {

class ChatDialog : public engine::Component {
 public:
  ChatView& View() const { return *view; }
  engine::Task<> Show();
  // Call it once; ObserveHidden emits after the animation.
  void Hide(bool immediately);
  rx::Observable<rx::Unit> ObserveHidden() const { return hidden; }
  rx::Observable<rx::Unit> ObserveClickedCloseButton() const { return closeButton->ObserveClick(); }

 private:
  void Created() override;
  void ChangePosition(DispPosition position);
  engine::Task<> Leave();
  ui::TweenInvokerForWindow& Side() const;

  engine::Ref<ui::TweenInvokerForWindow> rootLeft{this, "rootLeft"}, rootRight{this, "rootRight"};
  engine::Ref<engine::SceneObject> rootFrame{this, "rootFrame", engine::Under{"rootRight"}};
  engine::Ref<ChatView> view{this, "view", engine::Under{"rootFrame"}};
  engine::Ref<engine::Button> closeButton{this, "closeButton", engine::Under{"rootFrame"}};
  rx::SerialDisposable backKey;
  engine::Task<> entering, leaving;
  rx::Subject<rx::Unit> hidden;
};

}  // namespace social
