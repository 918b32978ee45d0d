// The room of a run of battles that nobody watches. The whole run is fought and paid at once.

#pragma once

#include "realtime/server/server_room.h"

namespace world {

class Battles;

class BackgroundReferee final : public realtime::RoomPlugin {
 public:
  BackgroundReferee(realtime::ServerRoom& room, Battles& battles) : room(room), battles(battles) {}

  bool OnEvent(int32_t actorNr, realtime::EvCode code, const realtime::Content& content) override;

 private:
  void PlayRun(uint64_t playerId, const realtime::Table& entry);
  bool WinsBattle(uint64_t playerId, uint32_t stageId);

  realtime::ServerRoom& room;
  Battles& battles;
};

}  // namespace world
