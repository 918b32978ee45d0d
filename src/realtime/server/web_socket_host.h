// Accepts web socket connections from clients on this machine, but not from web pages in its browser.

#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "realtime/service/link.h"

namespace realtime {

// The host must outlive its links. It accepts 200 connections. Another one replaces a connection without a login, or
// one that has been silent for a minute; if there is none, it is refused.
//
// A client that sends many messages at once doesn't hold up the others: after 20 messages, a link receives no more
// until Receive() has returned none, which ends a service's step for this client.
class WebSocketHost {
 public:
  struct Arrival {
    std::unique_ptr<Link> link;
    std::string token;  // from the handshake's header; may be empty
  };

  // Listens on the loopback interface; port 0 selects a free port. Clients must log in within `loginTime`:
  // Link::Keep().
  explicit WebSocketHost(uint16_t port, std::chrono::milliseconds loginTime = std::chrono::seconds(10));
  ~WebSocketHost();
  WebSocketHost(const WebSocketHost&) = delete;
  WebSocketHost& operator=(const WebSocketHost&) = delete;

  uint16_t Port() const;
  std::string Address() const { return "127.0.0.1:" + std::to_string(Port()); }
  // The next new client, if there is one.
  std::optional<Arrival> NextArrival();
  std::unique_ptr<Link> Accept();  // for clients that log in later, over the link

 private:
  struct Network;
  std::unique_ptr<Network> network;
};

}  // namespace realtime
