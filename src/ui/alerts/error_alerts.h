// Implements the alerts with which lower modules report errors: the API client and the realtime service.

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
  rx::SerialDisposable notice;  // survives a soft reset
};

}  // namespace ui
