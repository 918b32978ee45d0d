// The rules of the party service: rooms, applications and auto matching. It has no network code, and isn't thread-safe.

#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "streaming/notify.pb.h"
#include "streaming/party.pb.h"
#include "world/party/party_room.h"

namespace world {

class PartyRooms {
 public:
  using Send = std::function<void(uint64_t playerId, const LumoParty::PartyResponse&)>;
  using Readers = std::optional<std::set<uint64_t>>;
  // Returns false if the player isn't online.
  using Notify = std::function<bool(uint64_t playerId, const LumoNotify::NotifyEvent&)>;

  static constexpr int64_t kMatchingTimeoutMs = 20'000;  // after this time, the party starts without more players

  PartyRooms(Send send, Notify notify) : send(std::move(send)), notify(std::move(notify)) {}

  // Sends the reply, then notifications to others. `playerId` is the authenticated player.
  void Handle(uint64_t playerId, const LumoParty::PartyRequest& request);
  void Disconnected(uint64_t playerId);  // the player stays in the room
  void Step(int64_t nowMs);
  // Players who have deleted their data since the last call leave their party.
  void SetPeople(std::map<uint64_t, PartyStanding> latest);

  LumoParty::PartySearchResponse Search(uint64_t playerId, const LumoParty::PartySearchRequest& request) const;
  bool IsMember(uint64_t playerId, const std::string& roomId) const;
  // Former members may chat for a few more seconds, to say goodbye.
  bool MayChat(uint64_t playerId, const std::string& channel) const;
  // Returns false if the realtime room belongs to a party of which the player isn't a member.
  bool AdmitsToBattle(uint64_t playerId, const std::string& battle) const;
  // Returns a copy of the party to which a realtime room belongs; none for other rooms.
  std::optional<LumoParty::Room> FindByBattle(const std::string& battle) const;
  // Call it for a post about the author's party. `readers` are none if everybody can read it.
  void InviteReaders(uint64_t authorId, const Readers& readers);
  bool IsSeeking(uint64_t playerId) const { return seekers.contains(playerId); }  // whether they use auto matching
  std::vector<uint32_t> WantedStages() const;           // stages for which players use auto matching
  const LumoParty::Room* FindRoom(uint64_t playerId) {  // null if the player is in no room
    const Room* const room = FindRoomOf(playerId);
    return room ? &room->state : nullptr;
  }

 private:
  using Response = LumoParty::PartyResponse;
  using CustomProperty = LumoParty::CustomProperty;

  struct Room {
    LumoParty::Room state;
    std::map<uint64_t, std::string> applicants;  // their nicknames by id
    std::map<uint64_t, uint64_t> admitted;       // invited or accepted players, by whom
    std::set<uint64_t> matched;                  // players whom auto matching brings, until they enter
    std::set<uint64_t> removed;                  // by the leader, whose invitation they need to return
    std::map<uint64_t, Readers> posts;           // about the party, by author; 0 if it isn't a member
  };

  PartyStanding StandingOf(uint64_t playerId) const;
  // With what the player's records say, since a changed client could claim any name, guild or strength.
  CustomProperty WithRecords(uint64_t playerId, CustomProperty property) const;
  bool IsFreeName(const std::string& name) const;
  bool HasBlocked(uint64_t playerId, uint64_t otherId) const;
  // Tells whether the leader has removed or blocked the player, who then needs the leader's invitation.
  bool IsUnwanted(const Room& room, uint64_t playerId) const;
  // Tells whether the player was invited personally. A member can invite anybody except players whom the leader
  // doesn't want or who are too weak; the leader can invite those, too.
  bool IsAdmitted(const Room& room, uint64_t playerId) const;
  // Tells whether the player has read a post that opens the party to them.
  bool IsCalled(const Room& room, uint64_t playerId) const;
  // The rule for all ways into a party. None if the player may enter, or may ask to.
  std::optional<LumoParty::ErrorCode::Enum> ReasonToRefuse(const Room& room, uint64_t playerId,
                                                           LumoParty::JoinType::Enum way, bool asks = false) const;
  // Tells whether auto matching may bring the players together.
  bool AreMatchable(uint64_t playerId, uint64_t otherId);
  LumoParty::InviteRoom WithoutBlocked(LumoParty::InviteRoom invitation, uint64_t inviterId) const;
  Response Answer(uint64_t playerId, const LumoParty::PartyRequest& request);
  Response Resume(uint64_t playerId, const CustomProperty& property);
  Response Join(uint64_t playerId, const LumoParty::JoinRoom& join);
  Response Apply(uint64_t playerId, const LumoParty::JoinRoom& join);
  Response Invite(uint64_t playerId, const LumoParty::InviteRoom& invitation);
  Response Enter(Room& room, uint64_t playerId, const CustomProperty& property);
  void TellOfApplicant(const Room& room, uint64_t applicantId);
  void AnswerApplicant(Room& room, uint64_t applicantId, bool accepts);
  void Remove(Room& room, uint64_t playerId);
  void Kick(Room& room, uint64_t playerId);
  void Disband(Room& room);
  void ChangeLeader(Room& room, uint64_t playerId);
  void ChangeRoom(Room& room, const CustomProperty& changes);
  void ChangePlayer(uint64_t playerId, const CustomProperty& changes);
  void TellOfPlayer(const Room& room, uint64_t playerId, const CustomProperty& changes);
  void Raise(uint64_t playerId, const LumoParty::RaiseEvent& event);

  void StartMatching(uint64_t playerId, uint32_t stageId);
  void CancelMatching(uint64_t playerId, uint32_t stageId);  // stage 0 is all stages
  void StopMatching(uint64_t playerId);                      // if it goes on
  void Match(const std::vector<uint64_t>& playerIds, uint32_t stageId);
  void BreakMatchedRoom(Room& room);

  Room& CreateRoom(std::string id, const CustomProperty& property);
  Room* FindRoomOf(uint64_t playerId);
  // The functions below refuse the request if there is no such room.
  Room& RoomById(const std::string& id);
  Room& RoomOf(uint64_t playerId);
  Room& RoomLedBy(uint64_t playerId);

  void Tell(uint64_t playerId, Response notice) { outbox.emplace_back(playerId, std::move(notice)); }
  void TellRoom(const Room& room, const Response& notice, uint64_t except = 0);
  // To the player's room, or only to the player if there is none.
  void TellParty(uint64_t playerId, const Response& notice);
  void Flush();

  Send send;
  Notify notify;
  std::map<uint64_t, PartyStanding> people;
  std::map<std::string, Room> rooms;
  std::map<uint64_t, std::map<uint32_t, int64_t>> seekers;  // the start of auto matching, by player and stage
  struct Farewell {
    std::string channel;
    int64_t since;
  };
  std::map<uint64_t, Farewell> farewells;  // the room that each player has left last
  std::vector<std::pair<uint64_t, Response>> outbox;
  int64_t now = 0;
};

}  // namespace world
