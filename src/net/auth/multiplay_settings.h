// The realtime client's settings: the login at the game server, and the addresses of the services.

#pragma once

#include "realtime/service/realtime_client.h"

namespace net {

realtime::RealtimeClient::Settings MultiplaySettings(std::shared_ptr<realtime::MultiplayView> view);

}  // namespace net
