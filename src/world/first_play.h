// The server's side of the first play: the client never sends its step, it follows from the requests.

#pragma once

#include "proto/enum_system.pb.h"

namespace world {

class Request;

// The player has done what `step` teaches. Does nothing before the registration and after the first play.
void PassFirstPlayStep(Request& request, proto::Tutorial::Enum step);

}  // namespace world
