// The alerts in which lower modules tell the player what went wrong: the client of the server's API and the realtime
// service.

#pragma once

#include "net/errors/error_dialogs.h"
#include "realtime/service/multiplay_view.h"

namespace ui {

class ErrorAlerts : public net::ErrorDialogs {
 public:
  engine::Task<net::AlertButton> Show(net::Alert alert) override;
  void SoftReset() override;
  void Jump(std::string_view scene) override;
};

class MultiplayAlerts : public realtime::MultiplayView {
 public:
  rx::Disposable ShowConnecting() override;
  engine::Task<> ShowDisconnected(realtime::CodeAndMsg why) override;
  void ShowOverRetry() override;
  void ShowMaxCcuReached() override;
  void ShowTakenOver() override;
  engine::Task<> ShowError(pcommon::Error error, realtime::ErrorNotice notice) override;

 private:
  rx::SerialDisposable notice;  // outlives the restart
};

}  // namespace ui
