// Bots in parties. Some lead a party of their own and answer players who want to join. Others accept invitations, or
// ask to join open parties. In the lobby they are always ready, and those who lead start the battle once all others
// are.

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
  // These tell a bot of a notice or an invitation. It answers in a later step.
  void Hear(uint64_t guestId, const LumoParty::PartyResponse& notice);
  void BeInvited(uint64_t guestId, const std::string& roomId);
  void Step(int64_t nowMs);
  std::vector<uint64_t> InParties() const;
  // The bots in the realtime room of a party.
  struct BattleParty {
    std::vector<uint64_t> guests;
    uint32_t stageId = 0;  // the stage that a leading bot wants to start; 0 until all players are ready
  };
  std::map<std::string, BattleParty> ByBattle() const;  // by the name of the room
  void BeginBattle(const std::string& battle);          // a leading bot has started the battle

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
  std::map<std::string, int> asked;  // by room: how many bots have asked to join
  int64_t now = 0, nextAsking = kAskingPauseMs;
};

}  // namespace world
