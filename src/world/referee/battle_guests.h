// The world's own party members in the realtime rooms of their parties: always ready, and gone with the last player.

#pragma once

#include <map>
#include <memory>

namespace realtime {
class RealtimeServer;
class ServerRoom;
class Visitor;
struct Player;
}  // namespace realtime

namespace world {

class PartyServices;

class BattleGuests {
 public:
  BattleGuests();
  ~BattleGuests();

  static bool IsGuest(const realtime::Player& player);
  void Step(PartyServices& parties, realtime::RealtimeServer& server);

 private:
  void Follow(const std::map<uint64_t, realtime::ServerRoom*>& wanted);
  void Enter(uint64_t guest, realtime::ServerRoom& room);

  std::map<uint64_t, std::unique_ptr<realtime::Visitor>> visitors;
};

}  // namespace world
