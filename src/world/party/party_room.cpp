#include "world/party/party_room.h"

#include <algorithm>

namespace world {
namespace {

using LumoParty::RoomVisibility;
using social::party::PlayerProperty;
using social::party::RoomProperty;

// The room's own `guild_id` is that of its raid, which may be another guild's.
uint64_t GuildOf(const LumoParty::Room& room) {
  const auto leader = std::ranges::find(room.players(), room.leader_player_id(), &LumoParty::Player::id);
  return leader == room.players().end() ? 0 : PlayerProperty(leader->property()).GuildId();
}

}  // namespace

RoomProperty PropertyOf(const LumoParty::Room& room) { return RoomProperty(room.property()); }

bool IsFull(const LumoParty::Room& room) {
  return room.players_size() >= std::min(PropertyOf(room).MaxPlayers(), int32_t{RoomProperty::MaxPlayer8});
}

bool HasMember(const LumoParty::Room& room, uint64_t playerId) {
  return std::ranges::count(room.players(), playerId, &LumoParty::Player::id) > 0;
}

std::string BattleOf(const LumoParty::Room& room) {
  const RoomProperty property = PropertyOf(room);
  return property.UUID() + "." + std::to_string(property.Sequence());
}

bool MeetsConditions(const LumoParty::Room& room, const PartyStanding& player) {
  const RoomProperty property = PropertyOf(room);
  return player.power >= property.Power() && player.jobLevel >= property.JobLevel();
}

bool IsVisibleTo(const LumoParty::Room& room, const PartyStanding& player) {
  const int32_t visibility = PropertyOf(room).Visibility();
  return visibility == RoomVisibility::Public ||
         (visibility == RoomVisibility::Guild && player.guildId != 0 && player.guildId == GuildOf(room));
}

bool IsListedFor(const LumoParty::Room& room, const LumoParty::PartySearchRequest& search,
                 const PartyStanding& player) {
  const RoomProperty property = PropertyOf(room);
  if (IsFull(room) || std::ranges::all_of(room.players(), &LumoParty::Player::is_inactive)) return false;
  if (property.IsAutoMatch() || !IsVisibleTo(room, player)) return false;
  if (search.is_guild_member_only() && property.Visibility() != RoomVisibility::Guild) return false;
  if (search.stage_id() != 0 && search.stage_id() != property.StageId()) return false;
  if (search.max_player_count() != 0 && search.max_player_count() != property.MaxPlayers()) return false;
  return MeetsConditions(room, player);
}

LumoParty::RoomInfo InfoOf(const LumoParty::Room& room) {
  const RoomProperty property = PropertyOf(room);
  LumoParty::RoomInfo info;
  info.set_id(room.id());
  info.set_name(property.Name());
  info.set_leader_player_id(room.leader_player_id());
  info.set_max_players(property.MaxPlayers());
  info.set_approval(property.Approval());
  info.set_stage_id(property.StageId());
  info.set_auto_battle_count(property.AutoBattleCount());
  for (const auto& member : room.players()) {
    auto& player = *info.add_players();
    player.set_id(member.id());
    player.set_power(PlayerProperty(member.property()).Power());
    player.set_job_level(PlayerProperty(member.property()).JobLevel());
  }
  return info;
}

}  // namespace world
