// What a request and the transfer thread share about one exchange. For http_request.cpp and http_client.cpp only.

#pragma once

#include <atomic>
#include <mutex>
#include <optional>

#include "engine/net/http_request.h"

namespace engine {

struct HttpReply {
  HttpResult result = HttpResult::InProgress;
  int status = 0;
  std::string error;
  HttpHeaders headers;
  std::shared_ptr<std::string> body;
  bool wasNeverSent = false;  // there was no way to the server
};

struct HttpTransfer {
  // The order, fixed once sent.
  std::string url;
  HttpHeaders headers;
  std::optional<std::string> body;  // of a POST
  bool toHandler = false;
  std::chrono::seconds timeout{};
  std::optional<std::chrono::seconds> stallTimeout;

  // Read and written by both threads.
  std::atomic<bool> dropped = false;  // nobody waits for it any more
  std::atomic<int> status = 0;
  std::atomic<int64_t> length = -1;  // of the body; -1 while unknown
  std::atomic<int64_t> received = 0;
  std::mutex guard;
  std::string arrived;                // guarded; what the download handler has not seen yet
  bool full = false;                  // guarded; the transfer pauses until `arrived` was taken
  std::optional<HttpReply> finished;  // guarded

  // The main thread's.
  bool sent = false;
  bool lengthTold = false;
  std::string delivering;
  std::shared_ptr<DownloadHandler> handler;
  HttpReply reply;
};

}  // namespace engine
