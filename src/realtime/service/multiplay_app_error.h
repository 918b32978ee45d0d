// An error that the battle server sends to the players.

#pragma once

#include "pcommon/common.pb.h"

namespace realtime {

struct MultiplayAppError {
  pcommon::Error proto;
  bool isCountdown = false;  // show the seconds until the player leaves the room
};

}  // namespace realtime
