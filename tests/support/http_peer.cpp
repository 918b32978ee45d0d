#include "support/http_peer.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>

#include <list>
#include <thread>

namespace support {
namespace asio = boost::asio;
namespace http = boost::beast::http;
using asio::ip::tcp;

struct HttpPeer::Server {
  asio::io_context io;
  std::optional<asio::ssl::context> tls;
  tcp::acceptor acceptor{io, tcp::endpoint(asio::ip::address_v4::loopback(), 0)};
  mutable std::mutex guard;
  std::map<std::string, std::function<HttpAnswer(const HttpCall&)>> scripts;
  std::vector<HttpCall> calls;
  std::list<tcp::socket> sockets;
  std::vector<std::thread> threads;
  bool stopping = false;
  std::thread accepting;

  void Accept() {
    while (true) {
      boost::system::error_code error;
      tcp::socket socket = acceptor.accept(error);
      const std::lock_guard lock(guard);
      if (error || stopping) return;
      socket.set_option(tcp::no_delay(true));
      sockets.push_back(std::move(socket));
      threads.emplace_back([this, &line = sockets.back()] { Serve(line); });
    }
  }

  void Serve(tcp::socket& line) {
    boost::system::error_code error;
    if (!tls) {
      Talk(line);
    } else {
      asio::ssl::stream<tcp::socket&> encrypted(line, *tls);
      encrypted.handshake(asio::ssl::stream_base::server, error);
      if (!error) Talk(encrypted);
    }
    line.shutdown(tcp::socket::shutdown_both, error);
  }

  template <class Stream>
  void Talk(Stream& stream) {
    boost::system::error_code error;
    boost::beast::flat_buffer buffer;
    while (true) {
      http::request_parser<http::string_body> parser;
      parser.body_limit(1 << 30);
      http::read(stream, buffer, parser, error);
      if (error) return;
      const auto answer = Answer(Read(parser.get()));
      if (!Write(stream, answer)) return;
    }
  }

  static HttpCall Read(const http::request<http::string_body>& request) {
    const std::string target(request.target());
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
    std::function<HttpAnswer(const HttpCall&)> script;
    {
      const std::lock_guard lock(guard);
      call.number += static_cast<int>(std::ranges::count(calls, call.path, &HttpCall::path));
      calls.push_back(call);
      const auto found = scripts.find(call.path);
      if (found == scripts.end()) return Fails(404);
      script = found->second;
    }
    return script(call);
  }

  // Whether the talk goes on.
  template <class Stream>
  static bool Write(Stream& stream, const HttpAnswer& answer) {
    boost::system::error_code error;
    http::response<http::empty_body> head(static_cast<http::status>(answer.status), 11);
    for (const auto& [name, value] : answer.headers) head.set(name, value);
    head.content_length(answer.body.size());
    http::response_serializer<http::empty_body> serializer(head);
    http::write_header(stream, serializer, error);

    const auto last = answer.breaksOffAfter ? answer.breaksOffAfter : answer.fallsSilentAfter;
    const auto size = std::min(answer.body.size(), last.value_or(answer.body.size()));
    if (!error) asio::write(stream, asio::buffer(answer.body.data(), size), error);
    if (answer.fallsSilentAfter) {
      char ignored;
      asio::read(stream, asio::buffer(&ignored, 1), error);  // until the client or this server gives up
    }
    return !error && !last;
  }
};

HttpPeer::HttpPeer(const std::optional<TestCertificate>& certificate) : server(std::make_unique<Server>()) {
  if (certificate) {
    auto& tls = server->tls.emplace(asio::ssl::context::tls_server);
    tls.use_certificate(asio::buffer(certificate->certificate), asio::ssl::context::pem);
    tls.use_private_key(asio::buffer(certificate->key), asio::ssl::context::pem);
  }
  server->accepting = std::thread([this] { server->Accept(); });
}

HttpPeer::~HttpPeer() {
  boost::system::error_code ignored;
  {
    const std::lock_guard lock(server->guard);
    server->stopping = true;
    for (auto& socket : server->sockets) socket.shutdown(tcp::socket::shutdown_both, ignored);
  }
  // Shutting a listening socket down ends a blocked accept; closing it would not.
  ::shutdown(server->acceptor.native_handle(), SHUT_RDWR);
  server->accepting.join();
  for (auto& thread : server->threads) thread.join();
}

std::string HttpPeer::Url(const std::string& path) const {
  return (server->tls ? "https" : "http") + std::string("://localhost:") +
         std::to_string(server->acceptor.local_endpoint().port()) + path;
}

void HttpPeer::On(const std::string& path, std::function<HttpAnswer(const HttpCall&)> script) {
  const std::lock_guard lock(server->guard);
  server->scripts[path] = std::move(script);
}

void HttpPeer::On(const std::string& path, HttpAnswer always) {
  On(path, [always = std::move(always)](const HttpCall&) { return always; });
}

std::vector<HttpCall> HttpPeer::Calls() const {
  const std::lock_guard lock(server->guard);
  return server->calls;
}

int HttpPeer::Connections() const {
  const std::lock_guard lock(server->guard);
  return static_cast<int>(server->threads.size());
}

}  // namespace support
