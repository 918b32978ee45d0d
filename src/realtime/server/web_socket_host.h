// Lets clients on this machine in, over web sockets, but no web pages that a browser on this machine shows.

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "realtime/service/link.h"

namespace realtime {

// Must outlive its links. It takes 200 connections. Another one takes the place of a connection that has never said a
// word, or nothing for a minute; if there is none, it is refused.
class WebSocketHost {
 public:
  struct Arrival {
    std::unique_ptr<Link> link;
    std::string token;  // as the handshake's header of that name says; may be empty
  };

  // Listens on the loopback interface; port 0 takes any free one.
  explicit WebSocketHost(uint16_t port);
  ~WebSocketHost();
  WebSocketHost(const WebSocketHost&) = delete;
  WebSocketHost& operator=(const WebSocketHost&) = delete;

  uint16_t Port() const;
  // The next client that has come; none if nobody waits.
  std::optional<Arrival> NextArrival();
  std::unique_ptr<Link> Accept();  // where the client says later who it is

 private:
  struct Network;
  std::unique_ptr<Network> network;
};

}  // namespace realtime
