// One exchange over the web as a task.

#pragma once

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
  std::optional<engine::HttpForm> form = {};  // posted
  std::optional<std::string> body = {};       // posted as it is
  engine::HttpHeaders headers = {};
  std::chrono::seconds timeout{30};
  std::chrono::seconds silence{30};          // ends long replies sooner, if the line falls silent
  std::function<void(float)> progress = {};  // hears 0 to 1 in each frame
};

// Done when the exchange is over, whatever came of it. Without a network nothing is sent: Progress() is -1 then.
engine::Task<std::shared_ptr<const engine::HttpRequest>> Exchange(WebRequest order);

// The address with its query.
std::string WithQuery(std::string url, const engine::HttpForm& fields);

// The server has answered, but not with the file.
struct DownloadRefused : WebRequestException {
  explicit DownloadRefused(const engine::HttpRequest& request);
  const int status;
};

// Streams a file to where `open` says. Fails with a FileSystemException if that fails, and with a WebRequestException
// if the transfer does. A timeout of zero sets no limit; a line that stays silent for too long is given up in any case.
struct FileDownload {
  std::string url;
  std::string path;  // for the log
  std::function<std::shared_ptr<engine::DownloadHandler>()> open;
  std::chrono::seconds timeout{0};
  std::chrono::seconds silence{60};
  std::function<void(float)> progress = {};
};
engine::Task<> Download(FileDownload order);

}  // namespace net
