// Accepts web socket connections from clients on this machine, but not from web pages in its browser.

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "realtime/service/link.h"

namespace realtime {

// The host must outlive its links. It accepts 200 connections. Another one replaces a connection that has never sent
// anything or has been silent for a minute; if there is none, it is refused.
class WebSocketHost {
 public:
  struct Arrival {
    std::unique_ptr<Link> link;
    std::string token;  // from the handshake's header; may be empty
  };

  // Listens on the loopback interface; port 0 selects a free port.
  explicit WebSocketHost(uint16_t port);
  ~WebSocketHost();
  WebSocketHost(const WebSocketHost&) = delete;
  WebSocketHost& operator=(const WebSocketHost&) = delete;

  uint16_t Port() const;
  // The next new client, if there is one.
  std::optional<Arrival> NextArrival();
  std::unique_ptr<Link> Accept();  // for clients that log in later, over the link

 private:
  struct Network;
  std::unique_ptr<Network> network;
};

}  // namespace realtime
