#include "features/guild/hall/top/guild_square.h"

#include "app/settings/graphics_settings.h"
#include "app/stored_data/stored_context.h"
#include "features/home/field/field_guild_scene.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "proto/guild.pb.h"

namespace guild {

std::vector<uint64_t> GetPartyMember() {
  std::vector<uint64_t> members;
  const auto room = social::party::CurrentParty::Get().CurrentRoom();
  if (!room) return members;
  const uint64_t self = app::StoredContext::Instance().Get<puser::Player>()->id();
  for (const auto& player : room->Players())
    if (player->Id() != self) members.push_back(player->Id());
  return members;
}

uint32_t GetNpcNum() { return static_cast<uint32_t>(app::GraphicsSettings::Tier().fieldNpcMaxNum); }

void ShowFieldPlayers(home::FieldGuildScene& square, const std::shared_ptr<const proto::GuildDetail>& detail) {
  home::GuildMemberGenerator::Details members;
  for (const auto& member : detail->field_players()) members.emplace_back(detail, &member);
  square.Generator().SetFieldPlayerDetailList(members);
}

void UpdateFieldPlayers(home::FieldGuildScene& square, const proto::GuildDetail& latest) {
  const uint64_t self = app::StoredContext::Instance().Get<puser::Player>()->id();
  std::vector<uint64_t> players = GetPartyMember();  // members of the party may be in another guild
  for (const auto& member : latest.members())
    if (member.player_summary().player_id() != self) players.push_back(member.player_summary().player_id());
  square.Generator().ShowOnly(players);
}

}  // namespace guild
