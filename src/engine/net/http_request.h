// An HTTP request: set it up, call Send(), and check its state each frame. Main thread only. The transfer runs on
// another thread, and its progress becomes visible at the start of a frame.

#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/net/http_headers.h"

namespace engine {

struct HttpTransfer;

enum class HttpResult {
  InProgress,  // not sent or not finished
  Success,
  ConnectionError,  // no complete response: unreachable, interrupted, timed out or aborted
  ProtocolError,    // the server answered with an error status
  DataError,        // the download handler failed
};

using HttpForm = std::vector<std::pair<std::string, std::string>>;

// Receives the body of a successful response in pieces, so that downloads needn't fit in memory.
class DownloadHandler {
 public:
  virtual ~DownloadHandler() = default;
  // Called before the first piece if the server sent the length.
  virtual void ReceiveContentLengthHeader(uint64_t /*length*/) {}
  // `data` is never empty. Returning false or throwing cancels the transfer with DataError.
  virtual bool ReceiveData(std::string_view data) = 0;
  // Called after the last piece.
  virtual void CompleteContent() {}
  // From 0 to 1.
  virtual float GetProgress() { return 0; }
};

class HttpRequest {
 public:
  // Creates a GET request; SetForm and SetBody turn it into a POST. The URL must be http or https; invalid characters
  // in it are escaped.
  explicit HttpRequest(std::string url);
  ~HttpRequest();
  HttpRequest(const HttpRequest&) = delete;
  HttpRequest& operator=(const HttpRequest&) = delete;

  // Call it before Send(). Throws ArgumentError for names and values with line breaks.
  void SetHeader(std::string_view name, std::string_view value);
  // Sends the fields as "application/x-www-form-urlencoded".
  void SetForm(const HttpForm& fields);
  // Sends the bytes unchanged.
  void SetBody(std::string bytes);
  // Without a handler, the body is kept in memory.
  void SetDownloadHandler(std::shared_ptr<DownloadHandler> handler);
  // Limits the whole exchange; zero, the default, means no limit.
  void SetTimeout(std::chrono::seconds limit);
  // Limits the time without any data; zero means no limit. The default is a minute for downloads and no limit
  // otherwise.
  void SetStallTimeout(std::chrono::seconds limit);

  void Send();
  // Cancels a running exchange, which ends with ConnectionError.
  void Abort();
  // Cancels a running exchange and releases the download handler. The response stays readable.
  void Dispose();

  const std::string& Url() const;
  std::string_view Method() const;

  bool IsDone() const { return Result() != HttpResult::InProgress; }
  HttpResult Result() const;
  // The download's progress, 0 to 1; -1 before the request is sent.
  float Progress() const;
  // The HTTP status; 0 without a response.
  int Status() const;
  // The reason for a failure; empty after a success.
  const std::string& ErrorText() const;
  // Empty without a response. Values of repeated headers are joined by ", ".
  const HttpHeaders& ReplyHeaders() const;
  // Null without a complete response, or if a download handler received it.
  std::shared_ptr<const std::string> Body() const;

 private:
  std::shared_ptr<HttpTransfer> transfer;
};

}  // namespace engine
