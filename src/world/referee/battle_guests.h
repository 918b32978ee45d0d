// Bots in the realtime rooms of their parties. They are always ready, and leave with the last player.

#pragma once

#include <map>
#include <memory>

#include "realtime/events/content.h"

namespace realtime {
class RealtimeServer;
class ServerRoom;
class Visitor;
}  // namespace realtime

namespace world {

class PartyServices;

class BattleGuests {
 public:
  BattleGuests();
  ~BattleGuests();

  // Room properties of a bot that is ready to fight; in a guild war, for that team.
  static realtime::Table Properties(uint8_t team = 0);
  void Step(PartyServices& parties, realtime::RealtimeServer& server);

 private:
  void Follow(const std::map<uint64_t, realtime::ServerRoom*>& wanted);
  void Enter(uint64_t guest, realtime::ServerRoom& room);

  std::map<uint64_t, std::unique_ptr<realtime::Visitor>> visitors;
};

}  // namespace world
