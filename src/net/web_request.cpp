#include "net/web_request.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/net/url.h"
#include "engine/task/waits.h"
#include "net/status/reachability.h"

namespace net {
namespace {

using Request = std::shared_ptr<engine::HttpRequest>;

engine::Task<> SendAndWait(Request request, std::function<void(float)> progress) {
  Reachability::Update();
  if (Reachability::NotReachable()) co_return;
  request->Send();
  while (true) {
    if (progress) progress(request->Progress());
    if (request->IsDone()) co_return;
    co_await engine::NextFrame();
  }
}

}  // namespace

engine::Task<std::shared_ptr<const engine::HttpRequest>> Exchange(WebRequest order) {
  const auto request = std::make_shared<engine::HttpRequest>(order.url);
  for (const auto& [name, value] : order.headers) request->SetHeader(name, value);
  if (order.form) request->SetForm(*order.form);
  if (order.body) request->SetBody(std::move(*order.body));
  request->SetTimeout(order.timeout);
  request->SetStallTimeout(order.silence);
  co_await SendAndWait(request, order.progress);
  co_return request;
}

std::string WithQuery(std::string url, const engine::HttpForm& fields) {
  char mark = '?';
  for (const auto& [name, value] : fields) {
    url += mark + engine::EscapeUrl(name) + '=' + engine::EscapeUrl(value);
    mark = '&';
  }
  return url;
}

DownloadRefused::DownloadRefused(const engine::HttpRequest& request)
    : WebRequestException(request), status(request.Status()) {}

engine::Task<> Download(FileDownload order) {
  const auto fail = [place = "Could not download (" + order.path + ") " + order.url + ": "](const std::string& reason) {
    engine::LogWarning(place + reason);
    throw FileSystemException(place + reason);
  };
  const auto request = std::make_shared<engine::HttpRequest>(order.url);
  std::shared_ptr<FileWriter> writer;
  try {
    writer = order.open();
  } catch (const std::exception& problem) {
    fail(problem.what());
  }
  request->SetDownloadHandler(writer);
  request->SetTimeout(order.timeout);
  request->SetStallTimeout(order.silence);
  co_await SendAndWait(request, order.progress);
  if (request->Result() == engine::HttpResult::Success) co_return;
  if (writer->hasDiskFailed) fail(request->ErrorText());
  if (request->Result() == engine::HttpResult::ConnectionError) throw WebRequestException(*request);
  throw DownloadRefused(*request);
}

}  // namespace net
