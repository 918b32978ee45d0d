// A web socket client: messages in both directions over a lasting connection.

#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/net/http_headers.h"

namespace engine {

enum class WebSocketMessage { Text, Binary, Ping };

// Optional callbacks, called on the network thread one at a time.
struct WebSocketEvents {
  std::function<void()> onOpen;
  // Pings are only reported; the library answers them.
  std::function<void(WebSocketMessage kind, std::string_view data)> onMessage;
  // Called with the reason of a failure, before onClose.
  std::function<void(const std::string& text)> onError;
  // Called once for each Connect(), even if the connection never opened. The code is 1006 if the server didn't close it
  // regularly.
  std::function<void(int code, const std::string& reason)> onClose;
};

// May be used on any thread. Destroying it drops the connection; afterwards no callback runs.
class WebSocket {
 public:
  // Takes a "ws://" or "wss://" URL. The latter uses TLS 1.2 or newer and verifies the server. The headers are part of
  // the handshake.
  WebSocket(std::string url, WebSocketEvents events, HttpHeaders headers = {});
  ~WebSocket();
  WebSocket(const WebSocket&) = delete;
  WebSocket& operator=(const WebSocket&) = delete;

  // Opens or reopens the connection. Does nothing if there is one.
  void Connect();
  // Tells whether the connection is currently open.
  bool IsAlive() const;
  // Sends a binary message; messages keep their order and wait while connecting. `completed` receives whether it was
  // sent.
  void Send(std::string bytes, std::function<void(bool sent)> completed = {});
  // `answered` receives the round-trip time, or none if the connection ended first.
  void Ping(std::function<void(std::optional<std::chrono::milliseconds> roundTrip)> answered = {});
  // Closes the connection regularly, and forcibly if the server doesn't answer.
  void Close();

 private:
  class Link;
  std::shared_ptr<Link> link;
};

}  // namespace engine
