/*
 * Answers HTTP requests from scripts that are looked up by path. Each connection has a thread in
 * the loopback server, which runs Talk: it reads a request, turns it into an HttpCall, lets Answer
 * choose and run a script, and writes the result, until an error or an answer that ends the
 * connection. The public methods change or copy the shared state under the same mutex that Answer
 * takes, so scripts can be replaced while clients are connected.
 */
#include "loopback/http_host.h"

#include <boost/asio/read.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>

#include "engine/net/url.h"
#include "loopback/loopback_server.h"

namespace loopback {
namespace asio = boost::asio;
namespace http = boost::beast::http;

namespace {

constexpr uint64_t kLongestBody = 2 << 20;  // a longer request is cut off

// Returns whether a web page in a browser on this machine has sent the request. Browsers add the page's address as the
// origin, or send the name of the page's own server as the host. For pictures they only tell how the page's site is
// related to this one, which is "none" for an address that the user has typed.
bool IsFromWebPage(const HttpCall& call) {
  const auto host = call.headers.find("Host"), site = call.headers.find("Sec-Fetch-Site");
  return call.headers.contains("Origin") || (site != call.headers.end() && site->second != "none") ||
         host == call.headers.end() || !engine::IsLoopback(host->second);
}

}  // namespace

struct HttpHost::Server {
  // Protects the scripts, the tamper function, the calls and their numbers, which connection
  // threads share with the owner's thread.
  mutable std::mutex guard;
  std::map<std::string, std::function<HttpAnswer(const HttpCall&)>> scripts;
  std::function<HttpAnswer(const HttpCall&)> others = [](const HttpCall&) { return Fails(404); };
  std::function<void(const HttpCall&, HttpAnswer&)> tamper;
  std::vector<HttpCall> calls;
  std::map<std::string, int> numbers;  // how many calls each path has had
  // Must stay the last member: its threads use the members above, so it has to start after them
  // and be destroyed, which joins the threads, before them.
  LoopbackServer loopback;

  Server(const std::optional<Certificate>& certificate, uint16_t port)
      : loopback(certificate, [this](LoopbackStream& stream) { Talk(stream); }, port) {}

  void Talk(LoopbackStream& stream) {
    boost::system::error_code error;
    // Outlives the single request, because a read may already take in the first bytes of the next
    // one.
    boost::beast::flat_buffer buffer;
    while (true) {
      // A parser handles one message, so each request needs a new one.
      http::request_parser<http::string_body> parser;
      parser.body_limit(kLongestBody);
      http::read(stream, buffer, parser, error);
      if (error || !Write(stream, Answer(Read(parser.get())))) return;
    }
  }

  static HttpCall Read(const http::request<http::string_body>& request) {
    const std::string target(request.target());
    // "/shop/list?page=2" gives the path "/shop/list" and the query "page=2". Without a "?" the
    // mark is npos, and substr takes the whole target as the path.
    const auto mark = target.find('?');
    HttpCall call{std::string(request.method_string()),
                  target.substr(0, mark),
                  mark == std::string::npos ? "" : target.substr(mark + 1),
                  {},
                  request.body()};
    for (const auto& field : request) call.headers[std::string(field.name_string())] = std::string(field.value());
    return call;
  }

  HttpAnswer Answer(HttpCall call) {
    // Refused requests are neither recorded nor numbered, and the tamper function doesn't see
    // them.
    if (IsFromWebPage(call)) return Fails(403);
    std::function<HttpAnswer(const HttpCall&)> script;
    std::function<void(const HttpCall&, HttpAnswer&)> change;
    {
      const std::lock_guard lock(guard);
      // The count starts at 0 for a new path, so its first call gets 1. It must be set before the
      // call is stored, or the copy in the list would lack it.
      call.number = ++numbers[call.path];
      calls.push_back(call);
      const auto found = scripts.find(call.path);
      // The functions are copied under the lock but run after it is released. So a script may
      // itself call On or Calls without a deadlock, and a slow one doesn't hold up other
      // connections.
      script = found == scripts.end() ? others : found->second;
      change = tamper;
    }
    HttpAnswer answer = script(call);
    if (change) change(call, answer);
    return answer;
  }

  // Returns whether the connection stays open.
  static bool Write(LoopbackStream& stream, const HttpAnswer& answer) {
    if (answer.hangsUp) return false;
    boost::system::error_code error;
    http::response<http::empty_body> head(static_cast<http::status>(answer.status), 11);
    for (const auto& [name, value] : answer.headers) head.set(name, value);
    // Announces the full body even if less is sent, so that the client can tell that data is
    // missing: with 10 bytes and breaksOffAfter = 4 it is promised 10 and gets 4.
    head.content_length(answer.body.size());
    // The header is written on its own, with an empty body type, so that any part of the body can
    // follow separately.
    http::response_serializer<http::empty_body> serializer(head);
    http::write_header(stream, serializer, error);

    const auto last = answer.breaksOffAfter ? answer.breaksOffAfter : answer.fallsSilentAfter;
    // A limit beyond the end sends the whole body, but the connection still ends afterwards, since
    // `last` is set.
    const auto size = std::min(answer.body.size(), last.value_or(answer.body.size()));
    if (!error) asio::write(stream, asio::const_buffer(answer.body.data(), size), error);
    if (answer.fallsSilentAfter) {
      char ignored;
      asio::read(stream, asio::buffer(&ignored, 1), error);  // until a side closes the connection
    }
    return !error && !last;
  }
};

HttpHost::HttpHost(const std::optional<Certificate>& certificate, uint16_t port)
    : server(std::make_unique<Server>(certificate, port)) {}
HttpHost::~HttpHost() = default;

std::string HttpHost::Url(const std::string& path) const {
  return (server->loopback.IsEncrypted() ? "https://" : "http://") + server->loopback.Address() + path;
}

void HttpHost::On(const std::string& path, std::function<HttpAnswer(const HttpCall&)> script) {
  const std::lock_guard lock(server->guard);
  server->scripts[path] = std::move(script);
}

// Wraps the fixed answer in a script that returns a new copy for each call. The other overload
// takes the lock.
void HttpHost::On(const std::string& path, HttpAnswer always) {
  On(path, [always = std::move(always)](const HttpCall&) { return always; });
}

void HttpHost::OnOthers(std::function<HttpAnswer(const HttpCall&)> script) {
  const std::lock_guard lock(server->guard);
  server->others = std::move(script);
}

void HttpHost::Tamper(std::function<void(const HttpCall&, HttpAnswer&)> change) {
  const std::lock_guard lock(server->guard);
  server->tamper = std::move(change);
}

std::vector<HttpCall> HttpHost::Calls() const {
  const std::lock_guard lock(server->guard);
  return server->calls;
}

void HttpHost::ForgetCalls() {
  const std::lock_guard lock(server->guard);
  server->calls.clear();
}

int HttpHost::Connections() const { return server->loopback.Connections(); }

}  // namespace loopback
