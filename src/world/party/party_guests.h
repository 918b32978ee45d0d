// Bots in parties. Some lead a party of their own; others accept invitations and ask to join open parties. Bots are
// always ready for the leader's stage, and as leaders they start the battle when all players are ready. They leave
// after the last player, so that they can be invited again.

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
  // Reacts to a notification. The answer follows a moment later.
  void Hear(uint64_t guestId, const LumoParty::PartyResponse& notice);
  bool BeInvited(uint64_t guestId, const std::string& roomId);  // returns false if the bot has a party
  void Step(int64_t nowMs);
  std::vector<uint64_t> InParties() const;
  // The bots of a party in the realtime room of its next battle.
  struct BattleParty {
    std::vector<uint64_t> guests;
    uint32_t stageId = 0;  // set if a bot leads and starts the battle; otherwise 0
  };
  std::map<std::string, BattleParty> ByBattle() const;  // by the name of the realtime room
  void BeginBattle(const std::string& battle);          // call it when a battle led by a bot has started

 private:
  struct OwnParty {
    uint64_t leader;
    std::vector<uint64_t> members;
    std::string name;
    uint32_t stageId;
    bool needsApproval;
  };
  void FoundParties();  // those that don't exist
  void Lead(const OwnParty& party);
  bool IsDeserted(const LumoParty::Room& room);
  void Join(uint64_t guestId, const std::string& roomId);
  void AskToJoinOthers();
  void AnswerMatching();
  // Returns false if the bot is in a party already, or may not meet the players who want the stage.
  bool MatchFor(uint32_t stageId, uint64_t guestId) const;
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
  std::map<std::string, int> asked;             // the number of bots who have asked to join a room
  std::map<std::string, int64_t> playerSeenAt;  // when a player was last in a room; in the future until the first comes
  int64_t now = 0, nextAsking = kAskingPauseMs;
};

}  // namespace world
