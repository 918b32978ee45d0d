// The dialogs and indicators of the realtime layer. The app implements them; tests record the calls.

#pragma once

#include "engine/task/task.h"
#include "realtime/service/results.h"

namespace pcommon {
class Error;
}

namespace realtime {

enum class ErrorNotice {
  Panic,  // the client must restart
  NotifyOnly,
  NotifyWithCountdown,  // the battle ends after a countdown
  NotifyAndBreak,       // the player leaves the screen at once
};

class MultiplayView {
 public:
  virtual ~MultiplayView() = default;

  // Shows the connection indicator and locks input until disposed.
  virtual rx::Disposable ShowConnecting() = 0;
  // Asks the player to reconnect. Completes at a press of the button or after 10 seconds.
  virtual engine::Task<> ShowDisconnected(CodeAndMsg why) = 0;
  // Closing one of these dialogs restarts the client.
  virtual void ShowOverRetry() = 0;
  virtual void ShowMaxCcuReached() = 0;
  // Restarts the client at once and shows the reason at the title. The restart also closes other connections, which
  // would otherwise take the player's place from the other client again.
  virtual void ShowTakenOver() = 0;
  // Completes when the player has closed the message.
  virtual engine::Task<> ShowError(pcommon::Error error, ErrorNotice notice) = 0;
};

}  // namespace realtime
