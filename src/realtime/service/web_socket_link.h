// Lines to a realtime service elsewhere.

#pragma once

#include "realtime/service/link.h"

namespace realtime {

std::unique_ptr<Link> LinkOverWebSocket(const ServiceAddress& address);

}  // namespace realtime
