// The lobby, which lists the open rooms.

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
  // Emits each new list of rooms. If the lobby can't be entered, emits an empty list and completes.
  static rx::Observable<std::vector<RoomInfo>> JoinAndObserveRooms();
};

}  // namespace realtime
