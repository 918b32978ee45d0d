// One HTTP exchange: set it up, Send() it and look at it once a frame. Main thread only; the transfer itself runs on
// the web client's thread, and what it brings shows at the start of a frame.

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
  ConnectionError,  // no complete reply: no way there, broken off, timed out, aborted
  ProtocolError,    // the server answered with an error status
  DataError,        // the body could not be taken in
};

using HttpForm = std::vector<std::pair<std::string, std::string>>;

// Takes the body of a successful reply piece by piece, so that no download has to fit in memory.
class DownloadHandler {
 public:
  virtual ~DownloadHandler() = default;
  // Before the first piece, and only if the server tells the length.
  virtual void ReceiveContentLengthHeader(uint64_t /*length*/) {}
  // Never empty. False (or an exception) stops the transfer, which ends as DataError.
  virtual bool ReceiveData(std::string_view data) = 0;
  // The whole body was received.
  virtual void CompleteContent() {}
  // 0 to 1.
  virtual float GetProgress() { return 0; }
};

class HttpRequest {
 public:
  // A GET until it is given something to post. Only http and https; characters that no address may hold are escaped.
  explicit HttpRequest(std::string url);
  ~HttpRequest();
  HttpRequest(const HttpRequest&) = delete;
  HttpRequest& operator=(const HttpRequest&) = delete;

  // Before Send(). Names and values that would break out of their line are refused with an ArgumentError.
  void SetHeader(std::string_view name, std::string_view value);
  // Posts the fields as "application/x-www-form-urlencoded".
  void SetForm(const HttpForm& fields);
  // Posts the bytes as they are.
  void SetBody(std::string bytes);
  // Without a handler the body is kept in memory.
  void SetDownloadHandler(std::shared_ptr<DownloadHandler> handler);
  // For the whole exchange; zero (the default) means no limit.
  void SetTimeout(std::chrono::seconds limit);
  // How long the connection may stay silent; zero means for ever. Downloads give up after a minute, others never.
  void SetStallTimeout(std::chrono::seconds limit);

  void Send();
  // Ends a running exchange at once as a ConnectionError.
  void Abort();
  // Aborts if still running and lets the download handler go. The reply stays readable.
  void Dispose();

  const std::string& Url() const;
  std::string_view Method() const;

  bool IsDone() const { return Result() != HttpResult::InProgress; }
  HttpResult Result() const;
  // Of the download, 0 to 1; -1 if the request was never sent.
  float Progress() const;
  // 0 if no reply came.
  int Status() const;
  // What went wrong, empty after a success.
  const std::string& ErrorText() const;
  // Empty if no reply came. Values of a repeated header are joined by ", ".
  const HttpHeaders& ReplyHeaders() const;
  // None if no whole reply came or a download handler took it.
  std::shared_ptr<const std::string> Body() const;

 private:
  std::shared_ptr<HttpTransfer> transfer;
};

}  // namespace engine
