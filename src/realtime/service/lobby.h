// The place on the master server where a client sees the open rooms.

#pragma once

#include <vector>

#include "engine/rx/observable.h"
#include "engine/task/task.h"
#include "realtime/service/results.h"
#include "realtime/service/room.h"

namespace realtime {

class Lobby {
 public:
  static engine::Task<LobbyResult> Join();
  static engine::Task<LobbyResult> Leave();
  // Every new list of rooms; one empty list and the end if the lobby can't be entered.
  static rx::Observable<std::vector<RoomInfo>> JoinAndObserveRooms();
};

}  // namespace realtime
