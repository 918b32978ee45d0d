// An error that the battle server reports to the players.

#pragma once

#include "pcommon/common.pb.h"

namespace realtime {

struct MultiplayAppError {
  pcommon::Error proto;
  bool isCountdown = false;  // show how long until the room is left
};

}  // namespace realtime
