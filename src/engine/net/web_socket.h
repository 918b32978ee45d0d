// A connection that carries messages both ways for as long as it stays open.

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

// All are called on the network thread, one at a time; each may be left out.
struct WebSocketEvents {
  std::function<void()> onOpen;
  // Pings are shown only: they are answered already.
  std::function<void(WebSocketMessage kind, std::string_view data)> onMessage;
  // What went wrong; onClose follows.
  std::function<void(const std::string& text)> onError;
  // Once for every Connect(), also if the connection never opened. The code is 1006 if the peer did not say goodbye.
  std::function<void(int code, const std::string& reason)> onClose;
};

// Any thread may call it. Destroying it drops the connection, and no callback runs once the destructor has returned.
class WebSocket {
 public:
  // "ws://…" or "wss://…"; the latter speaks TLS 1.2 or newer to verified servers only. Headers go with the handshake.
  WebSocket(std::string url, WebSocketEvents events, HttpHeaders headers = {});
  ~WebSocket();
  WebSocket(const WebSocket&) = delete;
  WebSocket& operator=(const WebSocket&) = delete;

  // Opens the connection, or opens it again after it closed. While there is one, this does nothing.
  void Connect();
  // Open at this moment.
  bool IsAlive() const;
  // Sends one binary message, in order; what is sent while connecting waits. `completed` hears whether it went out.
  void Send(std::string bytes, std::function<void(bool sent)> completed = {});
  // `answered` hears the time to the answer, or none if the connection ended first.
  void Ping(std::function<void(std::optional<std::chrono::milliseconds> roundTrip)> answered = {});
  // Says goodbye, and hangs up if the peer does not answer that.
  void Close();

 private:
  class Link;
  std::shared_ptr<Link> link;
};

}  // namespace engine
