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
  // Waits for the next message. Returns none once the client has closed the connection.
  virtual std::optional<std::string> Read() = 0;
  virtual void Send(const std::string& bytes) = 0;
  virtual void SendText(const std::string& text) = 0;
  virtual void Ping(const std::string& text) = 0;
  // Closes with a handshake. A script that returns without it just drops the connection.
  virtual void Close(int code, const std::string& reason) = 0;

  std::string target;           // the path and query of the client's request
  engine::HttpHeaders headers;  // of the handshake
};

class WebSocketPeer {
 public:
  // With a certificate the server uses wss.
  explicit WebSocketPeer(std::function<void(WebSocketLine&)> script,
                         const std::optional<loopback::Certificate>& certificate = {});
  ~WebSocketPeer();

  // Returns "ws://127.0.0.1:PORT" followed by the path.
  std::string Url(const std::string& path = "/") const;
  int Connections() const;

 private:
  struct Server;
  std::unique_ptr<Server> server;
};

}  // namespace support
