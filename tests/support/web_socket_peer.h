// A scripted web socket server on the loopback interface. The script runs once for every connection, on its thread:
//
//   support::WebSocketPeer server([](auto& line) {
//     while (const auto message = line.Read()) line.Send(*message);
//   });

#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/net/http_headers.h"
#include "loopback/certificate.h"

namespace support {

class WebSocketLine {
 public:
  virtual ~WebSocketLine() = default;
  // The next message; none once the client has gone.
  virtual std::optional<std::string> Read() = 0;
  virtual void Send(const std::string& bytes) = 0;
  virtual void SendText(const std::string& text) = 0;
  virtual void Ping(const std::string& text) = 0;
  // Says goodbye. A script that just ends hangs up without a word.
  virtual void Close(int code, const std::string& reason) = 0;

  std::string target;           // path and query that the client asked for
  engine::HttpHeaders headers;  // of the handshake
};

class WebSocketPeer {
 public:
  // With a certificate it speaks wss.
  explicit WebSocketPeer(std::function<void(WebSocketLine&)> script,
                         const std::optional<loopback::Certificate>& certificate = {});
  ~WebSocketPeer();

  // "ws://localhost:PORT" and the path.
  std::string Url(const std::string& path = "/") const;
  int Connections() const;

 private:
  struct Server;
  std::unique_ptr<Server> server;
};

}  // namespace support
