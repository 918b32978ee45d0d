// The HTTP client: a thread that runs all transfers and reuses connections.

#pragma once

#include <chrono>
#include <memory>

namespace engine {

struct HttpTransfer;

class HttpClient {
 public:
  // Calls download handlers with received data and completes requests; main thread only. The frame loop does this at
  // the start of each frame; programs without a loop must call it. It waits up to `patience` for something to arrive.
  static void Poll(std::chrono::milliseconds patience = {});

 private:
  friend class HttpRequest;
  static void Start(std::shared_ptr<HttpTransfer> transfer);
  // Wakes the transfer thread, after a transfer was cancelled or a download handler has processed its data.
  static void Wake();
};

}  // namespace engine
