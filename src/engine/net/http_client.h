// The client's one way to the web: a thread that runs all transfers and keeps connections alive between them.

#pragma once

#include <chrono>
#include <memory>

namespace engine {

struct HttpTransfer;

class HttpClient {
 public:
  // On the main thread: calls the download handlers with what arrived and ends finished requests. The frame loop does
  // it at the start of each frame; without one it must be called. With a `patience` it first waits that long for
  // something to arrive.
  static void Poll(std::chrono::milliseconds patience = {});

 private:
  friend class HttpRequest;
  static void Start(std::shared_ptr<HttpTransfer> transfer);
  // A running transfer was dropped or its download handler has room again.
  static void Wake();
};

}  // namespace engine
