// The rules of the party service: rooms, applications and auto matching. No transport, and not thread-safe.

#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "streaming/notify.pb.h"
#include "streaming/party.pb.h"

namespace world {

// The realtime room of a party's next battle, as the clients name it.
std::string BattleOf(const LumoParty::Room& room);

class PartyRooms {
 public:
  using Send = std::function<void(uint64_t playerId, const LumoParty::PartyResponse&)>;
  using Notify = std::function<bool(uint64_t playerId, const LumoNotify::NotifyEvent&)>;  // false: not online

  static constexpr int64_t kMatchingTimeoutMs = 20'000;  // then the player fights with whoever is there

  PartyRooms(Send send, Notify notify) : send(std::move(send)), notify(std::move(notify)) {}

  // Sends the reply first, then the notices. `playerId` is the stream's player, whatever the request says.
  void Handle(uint64_t playerId, const LumoParty::PartyRequest& request);
  void Disconnected(uint64_t playerId);  // a member keeps their place
  void Step(int64_t nowMs);
  // What the world's records say of a player, whatever their client does.
  struct Standing {
    uint64_t guildId = 0;
    std::set<uint64_t> blocked;  // whose invitations don't reach them
  };
  std::map<uint64_t, Standing> people;

  LumoParty::PartySearchResponse Search(uint64_t playerId, const LumoParty::PartySearchRequest& request) const;
  bool IsMember(uint64_t playerId, const std::string& roomId) const;
  // Members, and for a moment who has left by themselves: they say goodbye afterwards.
  bool MayChat(uint64_t playerId, const std::string& channel) const;
  // Whether that realtime room isn't one for the battles of a party that the player isn't in.
  bool AdmitsToBattle(uint64_t playerId, const std::string& battle) const;
  std::vector<uint32_t> WantedStages() const;           // for which players seek partners
  const LumoParty::Room* FindRoom(uint64_t playerId) {  // null outside a room
    const Room* const room = FindRoomOf(playerId);
    return room ? &room->state : nullptr;
  }

 private:
  using Response = LumoParty::PartyResponse;

  struct Room {
    LumoParty::Room state;
    std::set<uint64_t> applicants;
    std::set<uint64_t> admitted;  // accepted, invited or matched: no conditions apply to them
  };

  uint64_t GuildOfPlayer(uint64_t playerId) const;
  void RequireOpenTo(const LumoParty::Room& room, uint64_t playerId, const LumoParty::JoinRoom& join) const;
  LumoParty::InviteRoom WithoutBlocked(LumoParty::InviteRoom invitation, uint64_t inviterId) const;
  Response Answer(uint64_t playerId, const LumoParty::PartyRequest& request);
  Response Resume(uint64_t playerId, const LumoParty::CustomProperty& property);
  Response Join(uint64_t playerId, const LumoParty::JoinRoom& join);
  Response Apply(uint64_t playerId, const LumoParty::JoinRoom& join);
  Response Invite(uint64_t playerId, const LumoParty::InviteRoom& invitation);
  Response Enter(Room& room, uint64_t playerId, const LumoParty::CustomProperty& property);
  void AnswerApplicant(Room& room, uint64_t applicantId, bool accepts);
  void Remove(Room& room, uint64_t playerId);
  void Kick(Room& room, uint64_t playerId);
  void Disband(Room& room);
  void ChangeLeader(Room& room, uint64_t playerId);
  void ChangeRoom(Room& room, const LumoParty::CustomProperty& changes);
  void ChangePlayer(uint64_t playerId, const LumoParty::CustomProperty& changes);
  void Raise(uint64_t playerId, const LumoParty::RaiseEvent& event);

  void StartMatching(uint64_t playerId, uint32_t stageId);
  void CancelMatching(uint64_t playerId, uint32_t stageId);  // 0: all
  void Match(const std::vector<uint64_t>& playerIds, uint32_t stageId);
  void BreakMatchedRoom(Room& room);

  Room& CreateRoom(std::string id, const LumoParty::CustomProperty& property);
  Room* FindRoomOf(uint64_t playerId);
  // These refuse the request if there is none.
  Room& RoomById(const std::string& id);
  Room& RoomOf(uint64_t playerId);
  Room& RoomLedBy(uint64_t playerId);

  void Tell(uint64_t playerId, Response notice) { outbox.emplace_back(playerId, std::move(notice)); }
  void TellRoom(const Room& room, const Response& notice, uint64_t except = 0);
  void TellParty(uint64_t playerId, const Response& notice);  // their room, or them alone
  void Flush();

  Send send;
  Notify notify;
  std::map<std::string, Room> rooms;
  std::map<uint64_t, std::map<uint32_t, int64_t>> seekers;  // by player and stage: since when
  struct Farewell {
    std::string channel;
    int64_t since;
  };
  std::map<uint64_t, Farewell> farewells;  // by player: of the room that they left last
  std::vector<std::pair<uint64_t, Response>> outbox;
  int roomCount = 0;
  int64_t now = 0;
};

}  // namespace world
