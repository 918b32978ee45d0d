#include "ui/messages/general_message_view.h"

#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/text.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace ui {

using engine::Task;
using Invoker = engine::Weak<TweenInvokerForWindow>;

Task<> PlayEnter(Invoker invoker) {
  if (invoker)
    co_await invoker->PlayAnimationForEnter();
  else
    co_await engine::NextFrame();
}

Task<> PlayExit(Invoker invoker) {
  if (invoker)
    co_await invoker->PlayAnimationForExit();
  else
    co_await engine::NextFrame();
}

GeneralMessageView::GeneralMessageView() = default;
GeneralMessageView::~GeneralMessageView() = default;

void GeneralMessageView::SetText(const std::string& value) { text->SetText(value); }
Task<> GeneralMessageView::ShowAsync() const { return PlayEnter(invoker); }
Task<> GeneralMessageView::HideAsync() const { return PlayExit(invoker); }

void GeneralMessageView::Show() {
  Object().SetActive(true);
  if (invoker) invoker->ClearAnimations();
  ShowAsync().Forget();
}

void GeneralMessageView::Hide() {
  if (!Object().IsActive()) return;
  if (invoker) invoker->ClearAnimations();
  HideAsync().Forget();
}

}  // namespace ui
