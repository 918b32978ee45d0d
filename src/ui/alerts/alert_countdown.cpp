#include "ui/alerts/alert_countdown.h"

#include "engine/rx/time.h"
#include "engine/text/format.h"
#include "ui/alerts/alert_dialog.h"

namespace ui {

AlertDialogCountdown::AlertDialogCountdown(std::string format, int seconds)
    : AlertDialogCountdown([format = std::move(format)](int left) { return engine::Format(format, left); }, seconds) {}

AlertDialogCountdown::AlertDialogCountdown(Text text, int seconds)
    : state(std::make_shared<State>(State{std::move(text), seconds, {}})) {}

rx::Disposable AlertDialogCountdown::Start(AlertDialogView& view) {
  view.SetBody(state->text(state->left));
  if (state->left < 1) {
    state->Complete();
    return rx::Disposable();
  }
  return rx::Interval(1)
      .TakeWhile([state = state](uint64_t) { return !state->isCompleted; })
      .Subscribe([state = state, view = engine::Weak<AlertDialogView>(view)](uint64_t) {
        if (--state->left < 1) return state->Complete();
        if (view) view->SetBody(state->text(state->left));
      });
}

void AlertDialogCountdown::OnCompleted(std::function<void()> action) {
  state->onCompleted = std::move(action);
  if (state->isCompleted) state->Complete();
}

void AlertDialogCountdown::State::Complete() {
  isCompleted = true;
  if (const auto action = std::exchange(onCompleted, {})) action();
}

}  // namespace ui
