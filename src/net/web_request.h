// Runs a single HTTP request as a task.

#pragma once

#include <atomic>
#include <chrono>
#include <functional>
#include <memory>
#include <string>

#include "engine/net/http_request.h"
#include "engine/task/task.h"
#include "net/errors/request_exceptions.h"

namespace net {

struct WebRequest {
  std::string url;
  std::optional<engine::HttpForm> form = {};  // form fields of a POST
  std::optional<std::string> body = {};       // unencoded body of a POST
  engine::HttpHeaders headers = {};
  std::chrono::seconds timeout{30};
  std::chrono::seconds silence{30};          // cancels a transfer that has stalled this long
  std::function<void(float)> progress = {};  // called in each frame with 0 to 1
};

// Completes when the request has ended, successfully or not. Without a network nothing is sent, and Progress() is -1.
engine::Task<std::shared_ptr<const engine::HttpRequest>> Exchange(WebRequest order);

// Appends a query to a URL.
std::string WithQuery(std::string url, const engine::HttpForm& fields);

// The server has answered, but without the file.
struct DownloadRefused : WebRequestException {
  explicit DownloadRefused(const engine::HttpRequest& request);
  const int status;
};

// Writes a download to the disk, on the transfer's thread.
struct FileWriter : engine::DownloadHandler {
  std::atomic<bool> hasDiskFailed = false;
};

// Downloads a file with the writer that `open` creates. Throws FileSystemException if writing fails, and
// WebRequestException if the transfer does. A timeout of zero means no limit, but a stalled transfer is always
// cancelled.
struct FileDownload {
  std::string url;
  std::string path;  // shown in the log
  std::function<std::shared_ptr<FileWriter>()> open;
  std::chrono::seconds timeout{0};
  std::chrono::seconds silence{60};
  std::function<void(float)> progress = {};
};
engine::Task<> Download(FileDownload order);

}  // namespace net
