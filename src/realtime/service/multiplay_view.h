// What the realtime layer shows the player. The app's dialogs do it; tests put a recorder in their place.

#pragma once

#include "engine/task/task.h"
#include "realtime/service/results.h"

namespace pcommon {
class Error;
}

namespace realtime {

enum class ErrorNotice {
  Panic,  // the client must start anew
  NotifyOnly,
  NotifyWithCountdown,  // the battle is about to be left
  NotifyAndBreak,       // the screen is left at once
};

class MultiplayView {
 public:
  virtual ~MultiplayView() = default;

  // Connection indicator and input lock, until disposed.
  virtual rx::Disposable ShowConnecting() = 0;
  // A button and a countdown of 10 seconds; done when either says to connect again.
  virtual engine::Task<> ShowDisconnected(CodeAndMsg why) = 0;
  // Closing one of these starts the client anew.
  virtual void ShowOverRetry() = 0;
  virtual void ShowMaxCcuReached() = 0;
  // Starts the client anew at once and says why at the title. Connections that are still open would take their places
  // back from the player's other client.
  virtual void ShowTakenOver() = 0;
  // Done when the player has seen it.
  virtual engine::Task<> ShowError(pcommon::Error error, ErrorNotice notice) = 0;
};

}  // namespace realtime
