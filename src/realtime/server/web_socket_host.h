// Lets clients on this machine in, over web sockets.

#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "realtime/service/link.h"

namespace realtime {

// Must outlive its links.
class WebSocketHost {
 public:
  // Listens on the loopback interface; port 0 takes any free one.
  explicit WebSocketHost(uint16_t port);
  ~WebSocketHost();
  WebSocketHost(const WebSocketHost&) = delete;
  WebSocketHost& operator=(const WebSocketHost&) = delete;

  uint16_t Port() const;
  // The next client that has come; none if nobody waits.
  std::unique_ptr<Link> Accept();

 private:
  struct Network;
  std::unique_ptr<Network> network;
};

}  // namespace realtime
