// The state that a request and the transfer thread share. For http_request.cpp and http_client.cpp only.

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
  bool wasNeverSent = false;  // the server couldn't be reached
};

struct HttpTransfer {
  // The request, which doesn't change once it is sent.
  std::string url;
  HttpHeaders headers;
  std::optional<std::string> body;  // only for a POST
  bool toHandler = false;
  std::chrono::seconds timeout{};
  std::optional<std::chrono::seconds> stallTimeout;

  // Used by both threads.
  std::atomic<bool> dropped = false;  // the request was cancelled
  std::atomic<int> status = 0;
  std::atomic<int64_t> length = -1;  // body length; -1 while unknown
  std::atomic<int64_t> received = 0;
  std::mutex guard;
  std::string arrived;                // protected by `guard`; data for the download handler
  bool full = false;                  // protected by `guard`; pauses the transfer until `arrived` is processed
  std::optional<HttpReply> finished;  // protected by `guard`

  // Used by the main thread only.
  bool sent = false;
  bool lengthTold = false;
  std::string delivering;
  std::shared_ptr<DownloadHandler> handler;
  HttpReply reply;
};

}  // namespace engine
