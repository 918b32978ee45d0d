/*
 * Makes up to five attempts to connect and shows the failure notice before each one but the first,
 * so five failures show four notices. An exception from `connect` isn't caught here and ends the
 * loop.
 */
#include "realtime/service/connect_patiently.h"

#include "realtime/service/multiplay_view.h"

namespace realtime {

engine::Task<bool> ConnectPatiently(std::shared_ptr<MultiplayView> view, CodeAndMsg failure,
                                    std::function<engine::Task<bool>()> connect) {
  constexpr int kAttempts = 5;
  for (int left = kAttempts; left > 0; --left) {
    if (left < kAttempts) {
      const auto read = view->ShowDisconnected(failure);
      co_await read;
    }
    // Lives for one attempt, so the display ends before the next notice.
    rx::CompositeDisposable connecting;
    connecting << view->ShowConnecting();
    const bool isConnected = co_await connect();
    if (isConnected) co_return true;
  }
  co_return false;
}

}  // namespace realtime
