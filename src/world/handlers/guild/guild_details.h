#pragma once

#include "world/request.h"

namespace proto {
class FieldTopResponse;
}

namespace world {

// What the home field tells of the player's guild, or of invitations into one.
void ShowGuild(Request& request, proto::FieldTopResponse& reply);

}  // namespace world
