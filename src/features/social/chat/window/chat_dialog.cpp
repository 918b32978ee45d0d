#include "features/social/chat/window/chat_dialog.h"

#include "app/busy/shared_interactable_mask.h"
#include "scene/back_key_event.h"

namespace social {

void ChatDialog::Created() {
  const auto& setting = ChatSetting::Instance();
  ChangePosition(setting.Position());
  subscriptions << setting.ObserveChangePosition().Subscribe(
      [this](DispPosition position) { ChangePosition(position); });
}

void ChatDialog::ChangePosition(DispPosition position) {
  const bool isLeft = position == DispPosition::Left;
  rootLeft->Object().SetActive(isLeft);
  rootRight->Object().SetActive(!isLeft);
  rootFrame->SetParent(&(isLeft ? rootLeft : rootRight)->Object());
}

ui::TweenInvokerForWindow& ChatDialog::Side() const {
  return ChatSetting::Instance().Position() == DispPosition::Left ? *rootLeft : *rootRight;
}

engine::Task<> ChatDialog::Show() {
  backKey = scene::BackKeyEvent::RedirectTo(*closeButton);
  const auto lock = app::LockInput();
  const auto noBack = scene::BackKeyEvent::IgnoreClick();
  entering = Side().PlayAnimationForEnter();
  co_await entering;
}

void ChatDialog::Hide(bool immediately) {
  if (leaving) return;
  backKey = rx::Disposable();
  if (immediately) {
    Object().SetActive(false);
    leaving = engine::Finished();
    return hidden.OnNext({});
  }
  leaving = Leave();
  Run(leaving);
}

engine::Task<> ChatDialog::Leave() {
  const auto lock = app::LockInput(app::InteractableMask::Dialog);
  if (entering && !entering.IsDone()) co_await Side().SkipForEnter();
  co_await Side().PlayAnimationForExit();
  Object().SetActive(false);
  hidden.OnNext({});
}

}  // namespace social
