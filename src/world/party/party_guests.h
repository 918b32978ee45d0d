// The world's own players in its parties. They lead some, answer who asks to join, come when they are invited, and ask
// to join parties that are open. In the lobby they are ready for whatever the leader chooses, and
// those who lead start the battle when everybody else is.

#pragma once

#include <functional>
#include <map>

#include "features/social/party/rules/party_properties.h"
#include "proto/player.pb.h"
#include "streaming/party.pb.h"

namespace world {

class PartyRooms;

class PartyGuests {
 public:
  PartyGuests(PartyRooms& rooms, const proto::PlayerSummaryList& players);

  bool Knows(uint64_t playerId) const { return players.contains(playerId); }
  // They answer in a later step, as people do.
  void Hear(uint64_t guestId, const LumoParty::PartyResponse& notice);
  void BeInvited(uint64_t guestId, const std::string& roomId);
  void Step(int64_t nowMs);
  std::vector<uint64_t> InParties() const;
  // In a party's realtime room.
  struct BattleParty {
    std::vector<uint64_t> guests;
    uint32_t stageId = 0;  // to be started, since one of them leads; 0 while the party gathers
  };
  std::map<std::string, BattleParty> ByBattle() const;  // by the room's name
  void BeginBattle(const std::string& battle);          // one of their leaders has started it

 private:
  struct OwnParty {
    uint64_t leader;
    std::vector<uint64_t> members;
    std::string name;
    uint32_t stageId;
    bool needsApproval;
  };
  void Lead(const OwnParty& party);
  void Join(uint64_t guestId, const std::string& roomId);
  void AskToJoinOthers();
  void AnswerMatching();
  void FollowLeader(uint64_t guestId, const LumoParty::Room& room);
  void LeadOthers(uint64_t guestId, const LumoParty::Room& room);

  LumoParty::JoinRoom Entry(uint64_t guestId, const std::string& roomId) const;
  void Send(uint64_t guestId, LumoParty::PartyRequest request) const;
  void ChangeRoom(uint64_t leaderId, const social::party::RoomProperty& wanted) const;
  void Later(std::function<void()> action) { plans.emplace(now + kPauseMs, std::move(action)); }

  static constexpr int64_t kPauseMs = 1500, kAskingPauseMs = 12'000;

  PartyRooms& rooms;
  std::map<uint64_t, proto::PlayerSummary> players;
  std::multimap<int64_t, std::function<void()>> plans;
  std::map<std::string, int> asked;  // how many have come to a room by themselves
  int64_t now = 0, nextAsking = kAskingPauseMs;
};

}  // namespace world
