// Brings the bots of one war into the realtime rooms of its battles, so that players can fight against and beside them.

#pragma once

#include <map>
#include <memory>

namespace gvg {
class Battle;
}
namespace realtime {
class RealtimeServer;
class ServerRoom;
}  // namespace realtime

namespace world {

class WarServer;

class WarGuests {
 public:
  WarGuests();
  ~WarGuests();

  void Step(WarServer& server, realtime::RealtimeServer& rooms);

 private:
  struct Guest;
  void OpenRooms(WarServer& server, realtime::RealtimeServer& rooms);
  void Enter(Guest& guest, realtime::ServerRoom& room, uint64_t playerId, uint8_t team) const;

  std::map<int, std::unique_ptr<Guest>> guests;  // by player number
};

}  // namespace world
