/*
 * Collects the settings of a request in an HttpTransfer, hands it to HttpClient and reads the
 * outcome from it. Setters come before Send, after which the transfer thread reads the same
 * settings without a lock. The getters mostly read `reply`, which changes only on the main thread,
 * in Abort or when HttpClient delivers.
 */
#include "engine/net/http_request.h"

#include "engine/errors.h"
#include "engine/net/http_client.h"
#include "engine/net/http_transfer.h"
#include "engine/net/url.h"

namespace engine {
HttpRequest::HttpRequest(std::string url) : transfer(std::make_shared<HttpTransfer>()) {
  transfer->url = std::move(url);
}

// The transfer itself may live on until the transfer thread lets go of its share.
HttpRequest::~HttpRequest() { Dispose(); }

void HttpRequest::SetHeader(std::string_view name, std::string_view value) {
  CheckHeader(name, value);
  transfer->headers.insert_or_assign(std::string(name), std::string(value));
}

void HttpRequest::SetForm(const HttpForm& fields) {
  std::string body;
  for (const auto& [name, value] : fields) {
    // The fields {"a", "1"} and {"b", "2"} give "a=1&b=2". No fields give an empty body, which
    // still makes it a POST.
    if (!body.empty()) body += '&';
    body += EscapeUrl(name) + '=' + EscapeUrl(value);
  }
  SetBody(std::move(body));
  SetHeader("Content-Type", "application/x-www-form-urlencoded");
}

void HttpRequest::SetBody(std::string bytes) { transfer->body = std::move(bytes); }

void HttpRequest::SetDownloadHandler(std::shared_ptr<DownloadHandler> handler) {
  transfer->toHandler = handler != nullptr;
  transfer->handler = std::move(handler);
}

void HttpRequest::SetTimeout(std::chrono::seconds limit) { transfer->timeout = limit; }
void HttpRequest::SetStallTimeout(std::chrono::seconds limit) { transfer->stallTimeout = limit; }

void HttpRequest::Send() {
  if (transfer->sent) throw InvalidOperation("The request to " + Url() + " was already sent; make a new one.");
  transfer->sent = true;
  HttpClient::Start(transfer);
}

void HttpRequest::Abort() {
  if (!transfer->sent || IsDone()) return;
  transfer->reply.result = HttpResult::ConnectionError;
  transfer->reply.status = transfer->status;
  transfer->reply.error = "Request aborted";
  // The request is done at once, while the transfer thread drops the exchange when it next looks.
  transfer->dropped = true;
  HttpClient::Wake();
}

void HttpRequest::Dispose() {
  Abort();
  transfer->handler.reset();
}

const std::string& HttpRequest::Url() const { return transfer->url; }
std::string_view HttpRequest::Method() const { return transfer->body ? "POST" : "GET"; }
HttpResult HttpRequest::Result() const { return transfer->reply.result; }

float HttpRequest::Progress() const {
  // A request that failed before reaching the server also counts as not sent.
  if (!transfer->sent || transfer->reply.wasNeverSent) return -1;
  if (Result() == HttpResult::Success) return 1;
  if (transfer->handler) return std::clamp(transfer->handler->GetProgress(), 0.0f, 1.0f);
  const auto length = transfer->length.load();
  // 50 of 200 bytes give 0.25; an unknown length gives 0.
  return length > 0 ? std::min(1.0f, static_cast<float>(transfer->received) / static_cast<float>(length)) : 0;
}

int HttpRequest::Status() const { return transfer->reply.status; }
const std::string& HttpRequest::ErrorText() const { return transfer->reply.error; }
const HttpHeaders& HttpRequest::ReplyHeaders() const { return transfer->reply.headers; }
std::shared_ptr<const std::string> HttpRequest::Body() const { return transfer->reply.body; }

}  // namespace engine
