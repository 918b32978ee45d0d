// Connects to a realtime service by web socket.

#pragma once

#include "realtime/service/link.h"

namespace realtime {

// Returns the URL of a service. It is encrypted unless the address says "ws://" or "http://", or is on this machine.
std::string WebSocketUrl(const ServiceAddress& address);
// The connection transmits the login, so an unencrypted one to another machine isn't opened.
std::unique_ptr<Link> LinkOverWebSocket(const ServiceAddress& address);

}  // namespace realtime
