// Tracks a new player's step of the first play. The client never sends it; the handlers know it from its requests.

#pragma once

#include "proto/enum_system.pb.h"

namespace world {

class Request;

// Notes that the player has done what `step` teaches. Does nothing before the registration and after the first play.
void PassFirstPlayStep(Request& request, proto::Tutorial::Enum step);

}  // namespace world
