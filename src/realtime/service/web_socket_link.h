// Lines to a realtime service elsewhere.

#pragma once

#include "realtime/service/link.h"

namespace realtime {

// The login goes over this line: it is encrypted unless the address says "ws://" or "http://", or is this machine.
std::string WebSocketUrl(const ServiceAddress& address);
std::unique_ptr<Link> LinkOverWebSocket(const ServiceAddress& address);

}  // namespace realtime
