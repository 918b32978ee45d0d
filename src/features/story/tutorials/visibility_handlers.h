// Tell a running tutorial to hide while something else needs the screen, and to show again.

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
  // The tutorial ended before its last step.
  virtual void Abandon() {}
};

// While the error of a request is being handled. Every tutorial has one.
class HttpHandler final : public IVisibilityHandler {
 public:
  rx::Observable<rx::Unit> ObserveShow() const override;
  rx::Observable<rx::Unit> ObserveHide() const override;
};

// While the battle server's error is being handled, and for good once the connection is lost: a tutorial battle is not
// rejoined.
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

// Takes the back key over: a press asks whether to leave the game, and the tutorial hides meanwhile.
class TutorialBackKeyHandler final : public IVisibilityHandler {
 public:
  // Holds the key until `owner` is disposed, or the handler itself.
  static std::shared_ptr<TutorialBackKeyHandler> Handle(rx::CompositeDisposable& owner);

  rx::Observable<rx::Unit> ObserveShow() const override { return show; }
  rx::Observable<rx::Unit> ObserveHide() const override { return hide; }
  void Abandon() override { Dispose(); }
  // The key works as usual while the routine runs.
  engine::Task<> SuspendRoutine(std::function<engine::Task<>()> routine);
  void Dispose() { serial.Dispose(); }

 private:
  void DisableBackKey();
  engine::Task<> AskToQuit();

  rx::Subject<rx::Unit> show, hide;
  rx::SerialDisposable serial;  // the takeover, or the open question
};

}  // namespace story
