// A scripted web server on the loopback interface.
//
//   loopback::HttpHost server;
//   server.On("/user/load", {.body = "…"});
//   server.On("/shop/list", [](const auto& call) { return call.number == 3 ? Fails(500) : Answers("…"); });

#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/net/http_request.h"
#include "loopback/certificate.h"

namespace loopback {

struct HttpCall {
  std::string method;
  std::string path;   // without the query
  std::string query;  // after the "?"
  engine::HttpHeaders headers;
  std::string body;
  int number = 1;  // the first call of a path is 1
};

struct HttpAnswer {
  int status = 200;
  std::string body;
  engine::HttpHeaders headers;
  // After that many bytes of the body the server closes the connection, or keeps it open and sends nothing more.
  std::optional<std::size_t> breaksOffAfter, fallsSilentAfter;
  bool hangsUp = false;  // closes the connection without an answer
};

inline HttpAnswer Answers(std::string body) { return {.body = std::move(body)}; }
inline HttpAnswer Fails(int status) { return {.status = status}; }

class HttpHost {
 public:
  // With a certificate the server uses https.
  explicit HttpHost(const std::optional<Certificate>& certificate = {}, uint16_t port = 0);
  ~HttpHost();

  // Returns "http://127.0.0.1:PORT" followed by the path.
  std::string Url(const std::string& path = "") const;

  // Sets the answers to a path, or to all paths without a script of their own, which otherwise get a 404. Scripts run
  // on the server's threads.
  void On(const std::string& path, std::function<HttpAnswer(const HttpCall&)> script);
  void On(const std::string& path, HttpAnswer always);
  void OnOthers(std::function<HttpAnswer(const HttpCall&)> script);
  // Changes each answer before it is sent, for tests of damaged replies.
  void Tamper(std::function<void(const HttpCall&, HttpAnswer&)> change);

  std::vector<HttpCall> Calls() const;
  void ForgetCalls();  // frees memory in servers that run for long; call numbers keep counting
  // Returns how many connections clients have opened.
  int Connections() const;

 private:
  struct Server;
  std::unique_ptr<Server> server;
};

}  // namespace loopback
