// The room in which a player orders a run of battles in the background (background_runs.h).

#pragma once

#include "realtime/server/server_room.h"

namespace world {

class Battles;

class BackgroundReferee final : public realtime::RoomPlugin {
 public:
  BackgroundReferee(realtime::ServerRoom& room, Battles& battles) : room(room), battles(battles) {}

  bool OnEvent(int32_t actorNr, realtime::EvCode code, const realtime::Content& content) override;

 private:
  realtime::ServerRoom& room;
  Battles& battles;
};

}  // namespace world
