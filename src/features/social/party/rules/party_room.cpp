#include "features/social/party/rules/party_room.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "streaming/party.pb.h"

namespace social::party {

PartyPlayer::PartyPlayer(const LumoParty::Player& player) : id(player.id()) { UpdateProperties(player); }

void PartyPlayer::UpdateProperties(const LumoParty::Player& player) {
  if (player.id() != id) {
    throw engine::ArgumentError(engine::Format("Player id is does not match. {0} != {1}", id, player.id()), "player");
  }
  property.Update(player.property());
  isInactive = player.is_inactive();
}

PartyRoom::PartyRoom(const LumoParty::Room& room, const PartyPlayerPtr& localPlayer)
    : id(room.id()),
      leaderPlayerId(room.leader_player_id()),
      localPlayerId(localPlayer->Id()),
      property(room.property()) {
  if (id.empty()) throw engine::ArgumentError("RoomId is null or empty.", "id");
  for (const auto& player : room.players()) {
    if (player.id() == localPlayerId) {
      localPlayer->UpdateProperties(player);
      players.push_back(localPlayer);
    } else {
      players.emplace_back(std::make_shared<PartyPlayer>(player));
    }
  }
}

PartyPlayerPtr PartyRoom::FindPlayer(uint64_t playerId) const {
  const auto found = std::ranges::find(players, playerId, [](const auto& player) { return player->Id(); });
  if (found == players.end()) return nullptr;
  return *found;
}

std::string PartyRoom::BattleId() const { return engine::Format("{0}.{1}", property.UUID(), property.Sequence()); }

void PartyRoom::SetState(int32_t value) {
  RoomProperty& writable = LeadersProperty();
  if (value < RoomProperty::StateNone || value > RoomProperty::StateHero) {
    throw engine::ArgumentError(engine::Format("Invalid room state:{0}.", value), "value");
  }
  writable.SetState(value);
}

void PartyRoom::SetSequence(uint32_t value) {
  if (value == property.Sequence() + 1) return property.SetSequence(value);
  engine::LogError(engine::Format("Sequence can only be updated one by one. current:{0} updated:{1} leader:{2}.",
                                  property.Sequence(), value, LocalPlayerIsLeader()));
}

RoomProperty& PartyRoom::LeadersProperty() {
  if (LocalPlayerIsLeader()) return property;
  throw engine::InvalidOperation(engine::Format("Can't change room property. Is not a leader. leader:{0} local:{1}.",
                                                leaderPlayerId, localPlayerId));
}

}  // namespace social::party
