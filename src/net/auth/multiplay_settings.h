// How the realtime service's client gets in: with the login and the addresses of the API.

#pragma once

#include "realtime/service/realtime_client.h"

namespace net {

realtime::RealtimeClient::Settings MultiplaySettings(std::shared_ptr<realtime::MultiplayView> view);

}  // namespace net
