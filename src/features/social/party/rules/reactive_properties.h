// The properties of rooms and players as observable values. Their owner updates them when the party's events arrive.

#pragma once

#include "engine/rx/property.h"
#include "features/social/party/rules/party_room.h"

namespace social::party {

struct ReactiveRoomProperty {
  void UpdateProperty(const RoomProperty& property);  // updates everything except the leader
  void Reset();

  rx::ReactiveProperty<uint64_t> leaderPlayerId;
  rx::ReactiveProperty<std::string> name;
  rx::ReactiveProperty<int32_t> state, maxPlayers, visibility;
  rx::ReactiveProperty<bool> leaderHope, approval;
  rx::ReactiveProperty<uint32_t> power, jobLevel, stageId, raidId, autoBattleCount;
};

struct ReactivePlayerProperty {
  explicit ReactivePlayerProperty(const PartyPlayer& player) : id(player.Id()) { UpdateProperty(player); }
  void UpdateProperty(const PartyPlayer& player);

  const uint64_t id;
  uint32_t stageId = 0;
  rx::ReactiveProperty<bool> inactive, inLobby, playable, ready;
};

}  // namespace social::party
