// Tell a running tutorial to hide while something else needs the screen, and to show again afterwards.

#pragma once

#include "engine/rx/property.h"
#include "engine/task/task.h"
#include "realtime/service/auto_reconnect.h"

namespace story {

class IVisibilityHandler {
 public:
  virtual ~IVisibilityHandler() = default;
  virtual rx::Observable<rx::Unit> ObserveShow() const = 0;
  virtual rx::Observable<rx::Unit> ObserveHide() const = 0;
  // Called when the tutorial ends before its last step.
  virtual void Abandon() {}
};

// Hides the tutorial while a request's error is handled. Every tutorial has this handler.
class HttpHandler final : public IVisibilityHandler {
 public:
  rx::Observable<rx::Unit> ObserveShow() const override;
  rx::Observable<rx::Unit> ObserveHide() const override;
};

// Hides the tutorial while a battle server's error is handled, and for good if the connection is lost: tutorial battles
// can't be rejoined.
class MultiplayHandler final : public IVisibilityHandler, public realtime::IAutoReconnect {
 public:
  MultiplayHandler();

  rx::Observable<rx::Unit> ObserveShow() const override;
  rx::Observable<rx::Unit> ObserveHide() const override;
  rx::Observable<realtime::DisconnectState> ObserveReconnected() const override { return reconnectEvent; }

 private:
  rx::ReactiveProperty<bool> disconnected;
  rx::ReplaySubject<realtime::DisconnectState> reconnectEvent{1};
  rx::CompositeDisposable subscriptions;
};

// Takes over the back key: a press asks whether to quit the game, and hides the tutorial meanwhile.
class TutorialBackKeyHandler final : public IVisibilityHandler {
 public:
  // Takes over the back key until `owner` or the handler is disposed.
  static std::shared_ptr<TutorialBackKeyHandler> Handle(rx::CompositeDisposable& owner);

  rx::Observable<rx::Unit> ObserveShow() const override { return show; }
  rx::Observable<rx::Unit> ObserveHide() const override { return hide; }
  void Abandon() override { Dispose(); }
  // Gives the back key its usual function while the routine runs.
  engine::Task<> SuspendRoutine(std::function<engine::Task<>()> routine);
  void Dispose() { serial.Dispose(); }

 private:
  void DisableBackKey();
  engine::Task<> AskToQuit();

  rx::Subject<rx::Unit> show, hide;
  rx::SerialDisposable serial;  // the takeover of the back key, or the open question
};

}  // namespace story
