#include "world/handlers/guild/guilds.h"

#include <algorithm>

#include "net/errors/api_error_code.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "world/handlers/guild/histories.h"
#include "world/people.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {

proto::GuildSummary* FindGuild(Request& request, uint64_t guildId) {
  auto& guilds = *request.Shared<proto::GuildSummaryList>().mutable_guilds();
  const auto found = std::ranges::find(guilds, guildId, &proto::GuildSummary::guild_id);
  return found == guilds.end() ? nullptr : &*found;
}

pmisc::Guild& GuildById(Request& request, uint64_t guildId) {
  auto& guilds = *request.Shared<pmisc::GuildList>().mutable_list();
  const auto found = std::ranges::find(guilds, guildId, &pmisc::Guild::id);
  if (found != guilds.end()) return *found;
  auto& added = *guilds.Add();
  added.set_id(guildId);
  return added;
}

pmisc::GuildSearch& SearchEntryOf(Request& request, uint64_t guildId) {
  auto& entries = *request.Shared<pmisc::GuildSearchList>().mutable_list();
  const auto found = std::ranges::find(entries, guildId, &pmisc::GuildSearch::guild_id);
  if (found != entries.end()) return *found;
  auto& added = *entries.Add();
  added.set_guild_id(guildId);
  return added;
}

pmisc::GuildBoard& BoardOf(Request& request, uint64_t guildId, uint32_t seq) {
  auto& boards = *request.Shared<pmisc::GuildBoardList>().mutable_list();
  const auto found = std::ranges::find_if(
      boards, [=](const pmisc::GuildBoard& board) { return board.guild_id() == guildId && board.seq() == seq; });
  if (found != boards.end()) return *found;
  auto& added = *boards.Add();
  added.set_guild_id(guildId);
  added.set_seq(seq);
  return added;
}

pmisc::Guild& GuildOfPlayer(Request& request) {
  const uint64_t id = request.Data().guild_info().guild_id();
  if (id == 0) RefuseInReply(net::ApiErrorCode::NoGuildMemberError);
  return GuildById(request, id);
}

std::vector<proto::PlayerSummary> MembersOf(Request& request, uint64_t guildId) {
  std::vector<proto::PlayerSummary> members;
  for (const uint64_t id : People(request))
    if (request.DataOf(id).guild_info().guild_id() == guildId) members.push_back(SummaryOf(request, id));
  return members;
}

// ---- membership

namespace {

void SetMembership(Request& request, uint64_t playerId, uint64_t guildId, proto::GuildMemberRole::Enum role) {
  auto& info = *request.RecordsOf(playerId).Get<proto::StoredData>().mutable_guild_info();
  info.Clear();
  const auto* const guild = FindGuild(request, guildId);
  if (!guild) return;
  info.set_guild_id(guildId);
  info.set_guild_member_role(role);
  info.set_guild_name(guild->name());
  info.set_guild_symbol(guild->symbol());
  info.set_guild_symbol_frame(guild->symbol_frame());
  info.set_guild_symbol_frame_color(guild->symbol_frame_color());
  for (const auto& member : MembersOf(request, guildId))
    if (member.guild_member_type() == proto::GuildMemberRole::Master) info.set_guild_master_id(member.player_id());
}

}  // namespace

void EnterGuild(Request& request, uint64_t guildId, uint64_t playerId, proto::GuildMemberRole::Enum role) {
  auto& guild = *FindGuild(request, guildId);
  if (guild.member_count() >= guild.member_max_count()) RefuseInReply(net::ApiErrorCode::GuildMemberLimitError);
  guild.set_member_count(guild.member_count() + 1);
  guild.set_power(guild.power() + SummaryOf(request, playerId).power());
  SetMembership(request, playerId, guildId, role);
  using Kind = proto::GuildHistoryIdentityType;
  auto& entry =
      AddHistory(request, guildId, role == proto::GuildMemberRole::Master ? Kind::CreateGuild : Kind::AddMember);
  entry.set_guild_name(guild.name());
  entry.set_player_name_1(SummaryOf(request, playerId).nickname());

  auto& open = *request.Shared<pmisc::GuildMemberRequestList>().mutable_list();
  open.erase(std::remove_if(open.begin(), open.end(), [=](auto& each) { return each.player_id() == playerId; }),
             open.end());
}

void LeaveGuild(Request& request, uint64_t playerId) {
  const auto member = SummaryOf(request, playerId);
  auto& guild = *FindGuild(request, member.guild_id());
  guild.set_member_count(guild.member_count() - 1);
  guild.set_power(guild.power() - std::min<uint64_t>(guild.power(), member.power()));
  SetMembership(request, playerId, 0, proto::GuildMemberRole::Member);
  AddHistory(request, guild.guild_id(), proto::GuildHistoryIdentityType::RemoveMember)
      .set_player_name_1(member.nickname());
}

void SetGuildRole(Request& request, uint64_t playerId, proto::GuildMemberRole::Enum role) {
  SetMembership(request, playerId, SummaryOf(request, playerId).guild_id(), role);
}

// ---- requests

namespace {

auto IsRequest(const char* type, uint64_t guildId, uint64_t playerId) {
  return [=](const pmisc::GuildMemberRequest& each) {
    return each.type() == type && each.guild_id() == guildId && each.player_id() == playerId;
  };
}

}  // namespace

bool HasRequest(Request& request, const char* type, uint64_t guildId, uint64_t playerId) {
  return std::ranges::any_of(request.Shared<pmisc::GuildMemberRequestList>().list(),
                             IsRequest(type, guildId, playerId));
}

void AddRequest(Request& request, const char* type, uint64_t guildId, uint64_t playerId, const std::string& comment) {
  if (HasRequest(request, type, guildId, playerId)) return;
  auto& added = *request.Shared<pmisc::GuildMemberRequestList>().add_list();
  added.set_type(type);
  added.set_guild_id(guildId);
  added.set_player_id(playerId);
  added.set_comment(comment);
  added.set_sender_player_id(request.PlayerId());
}

void TakeRequest(Request& request, const char* type, uint64_t guildId, uint64_t playerId) {
  auto& open = *request.Shared<pmisc::GuildMemberRequestList>().mutable_list();
  const auto found = std::ranges::find_if(open, IsRequest(type, guildId, playerId));
  if (found == open.end()) RefuseInReply(net::ApiErrorCode::GuildNoRequestError);
  open.erase(found);
}

namespace {

proto::GuildSummaryList ListGuildSummaries(Request& request) {
  proto::GuildSummaryList reply;
  for (const uint64_t id : request.Ids("id")) {
    if (const auto* const guild = FindGuild(request, id)) *reply.add_guilds() = *guild;
  }
  return reply;
}

const Routes summaryRoutes = {{"/guild/summary/list", ListGuildSummaries}};

}  // namespace
}  // namespace world
