// Connects to a realtime service by web socket.

#pragma once

#include "realtime/service/link.h"

namespace realtime {

// Returns the URL of a service. As the connection transmits the login, it is encrypted unless the address says "ws://"
// or "http://", or is on this machine.
std::string WebSocketUrl(const ServiceAddress& address);
std::unique_ptr<Link> LinkOverWebSocket(const ServiceAddress& address);

}  // namespace realtime
