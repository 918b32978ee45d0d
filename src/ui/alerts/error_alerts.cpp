#include "ui/alerts/error_alerts.h"

#include "app/busy/connect_indicator.h"
#include "engine/errors.h"
#include "engine/scene/scenes.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "net/errors/error_handlers.h"
#include "pcommon/common.pb.h"
#include "scene/navigation/router.h"
#include "scene/navigation/transition.h"
#include "scene/window/window.h"
#include "ui/alerts/alert_countdown.h"
#include "ui/alerts/alert_dialog.h"

namespace ui {
namespace {

using app::Term;
using engine::Task;
using net::AlertButton;

BackKeyButton BackKeyOf(const net::Alert& alert) {
  if (!alert.backKey) return BackKeyButton::Ignore;
  return *alert.backKey == AlertButton::Positive ? BackKeyButton::Positive : BackKeyButton::Negative;
}

// If there is a text for the remaining seconds, the alert closes automatically.
Task<AlertButton> ShowAlert(net::Alert alert, AlertDialogCountdown::Text text) {
  AlertDialogCountdown countdown(text);
  std::optional<AlertButton> pressed;
  const auto dialog =
      AlertDialog::Builder([&](AlertDialogView& view) { return text ? countdown.Start(view) : rx::Disposable(); })
          .SetBody(alert.body)
          .SetPositiveButton(alert.positive, [&] { pressed = AlertButton::Positive; })
          .SetNegativeButton(alert.negative, [&] { pressed = AlertButton::Negative; })
          .SetBackKeyButton(BackKeyOf(alert))
          .KeepAcrossScenes()
          .BuildOnWindow();
  rx::CompositeDisposable shown;
  shown << Owned(dialog);
  countdown.OnCompleted([&] {
    pressed = AlertButton::Positive;
    dialog->Close();
  });
  if (alert.isBoundToScene) scene::Window::Instance().AddDisposable(Owned(dialog));
  co_await dialog->UntilDisposed();
  if (!pressed) throw engine::Cancelled();  // the alert was removed with its scene, without an answer
  co_return *pressed;
}

Task<> ShowThenReset(net::Alert alert) {
  const auto shown = ShowAlert(alert, {});
  co_await shown;
  scene::SoftReset::Exec();
}

Task<> TellAtTitle(std::string body) {
  const auto isTitle = [](auto) { return engine::Scenes::Active() == "title"; };
  co_await engine::FirstOf(scene::LifeCycle::ObserveStarted().Where(isTitle));
  OpenOk(body);
}

Task<> JumpOnArrival(std::string scene) {
  co_await scene::Router::UntilArrived();
  scene::Transition::Jump(scene);
}

}  // namespace

Task<AlertButton> ErrorAlerts::Show(net::Alert alert) {
  if (!alert.countdown) return ShowAlert(alert, {});
  return ShowAlert(alert,
                   [alert](int left) { return alert.body.ToString() + "\n" + alert.countdown(left).ToString(); });
}

void ErrorAlerts::SoftReset() { scene::SoftReset::Exec(); }

void ErrorAlerts::Jump(std::string_view scene) { JumpOnArrival(std::string(scene)).Forget(); }

rx::Disposable MultiplayAlerts::ShowConnecting() {
  const rx::Disposable sign = app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::Connecting);
  const rx::Disposable lock = app::LockInput(app::InteractableMask::Network);
  return rx::Disposable([sign, lock] {
    lock.Dispose();
    sign.Dispose();
  });
}

Task<> MultiplayAlerts::ShowDisconnected(realtime::CodeAndMsg why) {
  const auto body = [code = why.code](int left) {
    return engine::Format("{0}\n\nCode:{1}", Term("Multiplay/DisconnectedBody", left), code);
  };
  const auto shown = ShowAlert({.positive = Term("Multiplay/ConnectNow")}, body);
  co_await shown;
}

void MultiplayAlerts::ShowOverRetry() {
  ShowThenReset({.body = Term("Multiplay/OverRetryBody"), .positive = Term("Close")}).Forget();
}

void MultiplayAlerts::ShowMaxCcuReached() {
  ShowThenReset({.body = Term("Multiplay/MaxCcuReached"), .positive = Term("ErrorBackToAuth")}).Forget();
}

void MultiplayAlerts::ShowTakenOver() {
  scene::SoftReset::Exec();
  notice = TellAtTitle(Term("Multiplay/TakenOver")).Owned();
}

Task<> MultiplayAlerts::ShowError(pcommon::Error error, realtime::ErrorNotice notice) {
  using realtime::ErrorNotice;
  const auto formatter = net::ErrorFormatter::Multiplay();
  const auto quit = [](int left) { return Term("Multiplay/QuitCountdown", left); };
  switch (notice) {
    case ErrorNotice::Panic:
      co_await net::Panic(error, formatter);
      break;
    case ErrorNotice::NotifyOnly:
      co_await net::NotifyOnly(error, formatter);
      break;
    case ErrorNotice::NotifyWithCountdown:
      co_await net::NotifyOnlyCountdown(error, formatter, quit);
      break;
    case ErrorNotice::NotifyAndBreak:
      co_await net::NotifyAndBreakImmediately(error, formatter);
      break;
  }
}

}  // namespace ui
