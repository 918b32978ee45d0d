#include "world/handlers/guild/guilds.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/text/alike_names.h"
#include "app/text/text_verifier.h"
#include "engine/text/blank.h"
#include "features/guild/hall/rules/guild_texts.h"
#include "master/master_util.h"
#include "net/errors/api_error_code.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "world/database.h"
#include "world/find_or_add.h"
#include "world/handlers/goals/guild_missions.h"
#include "world/handlers/guild/deputies.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/guild_dungeons.h"
#include "world/handlers/guild/gve.h"
#include "world/handlers/guild/histories.h"
#include "world/handlers/guild/holy_beasts.h"
#include "world/handlers/guild/weekly_missions.h"
#include "world/handlers/gvg/practice.h"
#include "world/handlers/gvg/wars.h"
#include "world/handlers/social/player_summaries.h"
#include "world/handlers/social/ranking_prizes.h"
#include "world/notices.h"
#include "world/people.h"
#include "world/periods.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {

std::string RequestedGuildName(Request& request) {
  const auto name = request.Text("name", guild::kNameMaxLength);
  Require(!engine::IsBlank(name) && app::TextVerifierWithCanNotUse::IsValidName(name), "'name' can't be a name");
  const auto isTaken = [&, own = request.Data().guild_info().guild_id()](const proto::GuildSummary& guild) {
    return guild.guild_id() == own ? guild.name() == name : app::AreAlike(guild.name(), name);
  };
  if (std::ranges::any_of(request.Shared<proto::GuildSummaryList>().guilds(), isTaken))
    RefuseInReply(net::ApiErrorCode::DuplicateGuildNameError);
  return name;
}

proto::GuildSummary* FindGuild(Request& request, uint64_t guildId) {
  auto& guilds = *request.Shared<proto::GuildSummaryList>().mutable_guilds();
  const auto found = std::ranges::find(guilds, guildId, &proto::GuildSummary::guild_id);
  return found == guilds.end() ? nullptr : &*found;
}

uint32_t GuildRank(Request& request, const proto::GuildSummary& guild) {
  const auto& all = request.Shared<proto::GuildSummaryList>().guilds();
  return 1 + static_cast<uint32_t>(
                 std::ranges::count_if(all, [&](const auto& other) { return other.power() > guild.power(); }));
}

pmisc::Guild& GuildById(Request& request, uint64_t guildId) {
  return FindOrAdd(*request.Shared<pmisc::GuildList>().mutable_list(), guildId, &pmisc::Guild::id,
                   &pmisc::Guild::set_id);
}

static std::string SymbolPeriod(uint64_t guildId) { return "symbol of guild " + std::to_string(guildId); }
static uint32_t SymbolLockHours() {
  return master::MasterUtil::GetConstantValue<uint32_t>("guild_update_symbol_interval", 24);
}

std::optional<engine::DateTime> SymbolLockedUntil(Request& request, uint64_t guildId) {
  return EndOfPeriod(request, SymbolPeriod(guildId), SymbolLockHours());
}

void LockSymbol(Request& request, uint64_t guildId) {
  TakeEndedPeriod(request, SymbolPeriod(guildId), Period{.end = request.Now().AddHours(SymbolLockHours())});
}

pmisc::GuildSearch& SearchEntryOf(Request& request, uint64_t guildId) {
  return FindOrAdd(*request.Shared<pmisc::GuildSearchList>().mutable_list(), guildId, &pmisc::GuildSearch::guild_id,
                   &pmisc::GuildSearch::set_guild_id);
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

bool HasRight(Request& request, guild::GuildRight right) {
  const auto& info = request.Data().guild_info();
  return info.guild_id() != 0 && guild::HasRight(static_cast<net::GuildMemberType>(info.guild_member_role()), right);
}

pmisc::Guild& GuildOfPlayer(Request& request, guild::GuildRight right) {
  auto& own = GuildOfPlayer(request);
  if (!HasRight(request, right)) RefuseInReply(net::ApiErrorCode::GuildPermissionError);
  return own;
}

std::vector<uint64_t> OtherMemberIds(Request& request, uint64_t guildId) {
  auto ids = MemberIds(request, guildId);
  std::erase(ids, request.PlayerId());
  return ids;
}

std::vector<proto::PlayerSummary> MembersOf(Request& request, uint64_t guildId) {
  std::vector<proto::PlayerSummary> members;
  for (const uint64_t id : MemberIds(request, guildId)) members.push_back(SummaryOf(request, id));
  return members;
}

// The date may have been noted while the machine's clock was ahead.
engine::DateTime JoinedAt(Request& request, uint64_t memberId) {
  const auto& member = request.RecordsOf(memberId).Read<pmisc::GuildMember>();
  const auto date = app::AppDateTime::TryParseDateTime(member.last_joined_at());
  return date && *date <= request.Now() ? *date : engine::DateTime();
}

void UpdateGuildPower(Request& request, uint64_t guildId) {
  uint64_t power = 0;
  for (const auto& member : MembersOf(request, guildId)) power += member.power();
  FindGuild(request, guildId)->set_power(power);
}

// ---- membership

namespace {

template <class Condition>
void ForgetRequests(Request& request, Condition isOver) {
  auto& open = *request.Shared<pmisc::GuildMemberRequestList>().mutable_list();
  open.erase(std::remove_if(open.begin(), open.end(), isOver), open.end());
}

// When a player changes guilds, they are paid for what is over in the former one, and for nothing that was over in the
// new one before.
void SetMembership(Request& request, uint64_t playerId, uint64_t guildId, proto::GuildMemberRole::Enum role) {
  auto& records = request.RecordsOf(playerId);
  auto& info = *records.Get<proto::StoredData>().mutable_guild_info();
  if (info.guild_id() != guildId) {
    PayEndedRankings(request);
    for (const uint64_t id : {uint64_t{info.guild_id()}, guildId}) PayLastWeek(request, id);
    SettleContest(request, playerId);
    ForgetAssaultOrders(request, playerId);
    info.Clear();
    info.set_guild_id(guildId);
    auto& member = records.Get<pmisc::GuildMember>();
    member.set_point(0);
    member.set_weekly_point(0);
    member.set_last_joined_at(request.Date());
    if (!IsBot(request, playerId)) SkipContestRounds(request, playerId);
  }
  info.set_guild_member_role(role);
}

using Deed = proto::PushNotificationGenericType;

// Notifies all members except the player who sent the request.
void TellOthers(Request& request, uint64_t guildId, Deed::Enum deed, uint64_t memberId) {
  for (const uint64_t id : OtherMemberIds(request, guildId)) TellOf(request, deed, memberId, id);
}

pmisc::GuildBoard AnnouncementOf(Request& request, uint64_t guildId) {
  for (const auto& board : request.Shared<pmisc::GuildBoardList>().list())
    if (board.guild_id() == guildId && board.is_guild_announcement() != 0) return board;
  return {};
}

}  // namespace

void TellMembers(Request& request, uint64_t guildId) {
  const auto* const guild = FindGuild(request, guildId);
  if (!guild) return;
  const auto members = MembersOf(request, guildId);
  const auto leader =
      std::ranges::find(members, uint32_t{proto::GuildMemberRole::Master}, &proto::PlayerSummary::guild_member_type);
  for (const uint64_t id : MemberIds(request, guildId)) {
    auto& info = *request.RecordsOf(id).Get<proto::StoredData>().mutable_guild_info();
    info.set_guild_name(guild->name());
    info.set_guild_symbol(guild->symbol());
    info.set_guild_symbol_frame(guild->symbol_frame());
    info.set_guild_symbol_frame_color(guild->symbol_frame_color());
    info.set_guild_master_id(leader == members.end() ? 0 : leader->player_id());
    *info.mutable_guild_board_announcement() = AnnouncementOf(request, guildId);
  }
}

void EnterGuild(Request& request, uint64_t guildId, uint64_t playerId, proto::GuildMemberRole::Enum role) {
  auto& guild = *FindGuild(request, guildId);
  if (guild.member_count() >= guild.member_max_count()) RefuseInReply(net::ApiErrorCode::GuildMemberLimitError);
  guild.set_member_count(guild.member_count() + 1);
  TellOthers(request, guildId, Deed::GuildNewMember, playerId);
  if (playerId != request.PlayerId()) TellOf(request, Deed::GuildAddRequestApproval, guild.name(), playerId);
  SetMembership(request, playerId, guildId, role);
  UpdateGuildPower(request, guildId);
  TellMembers(request, guildId);
  using Kind = proto::GuildHistoryIdentityType;
  auto& entry =
      AddHistory(request, guildId, role == proto::GuildMemberRole::Master ? Kind::CreateGuild : Kind::AddMember);
  entry.set_guild_name(guild.name());
  entry.set_player_name_1(SummaryOf(request, playerId).nickname());

  ForgetRequestsOf(request, playerId);
}

namespace {

// The strongest deputy becomes the leader, or else the strongest member. All players come before bots, who don't build.
// Without members the guild is deleted.
void ReplaceLeader(Request& request, uint64_t guildId) {
  const auto members = MembersOf(request, guildId);
  const auto next = std::ranges::max_element(members, {}, [&request](const auto& member) {
    return std::tuple(!IsBot(request, member.player_id()),
                      member.guild_member_type() == proto::GuildMemberRole::SubMaster, member.power());
  });
  if (next != members.end()) return SetGuildRole(request, next->player_id(), proto::GuildMemberRole::Master);
  KeepGuildNames(request);
  auto& guilds = *request.Shared<proto::GuildSummaryList>().mutable_guilds();
  guilds.erase(std::ranges::find(guilds, guildId, &proto::GuildSummary::guild_id));
  ForgetRequests(request, [guildId](const auto& each) { return each.guild_id() == guildId; });
  ForgetLostGuilds(request);
}

}  // namespace

// The raids and practice battles of deleted guilds end, too, as other guilds may take part in them.
void ForgetLostGuilds(Request& request) {
  for (const auto& [id, records] : request.World().database.Players()) {
    const uint64_t guildId = request.DataOf(id).guild_info().guild_id();
    if (guildId != 0 && !FindGuild(request, guildId)) SetMembership(request, id, 0, proto::GuildMemberRole::Member);
  }
  EndLostGuildDungeons(request);
  EndLostHolyBeasts(request);
  CallOffLostPractice(request);
}

void LeaveGuild(Request& request, uint64_t playerId) {
  const auto member = SummaryOf(request, playerId);
  const uint64_t guildId = member.guild_id();
  auto& guild = *FindGuild(request, guildId);
  guild.set_member_count(guild.member_count() - 1);
  FreeMissions(request, playerId);
  if (!IsBot(request, playerId)) {
    KeepContribution(request, playerId);
    KeepProgress(request, playerId);
  }
  SetMembership(request, playerId, 0, proto::GuildMemberRole::Member);
  UpdateGuildPower(request, guildId);
  TellOthers(request, guildId, Deed::GuildMemberRemove, playerId);
  if (playerId != request.PlayerId()) TellOf(request, Deed::GuildExcluded, playerId, playerId);
  AddHistory(request, guildId, proto::GuildHistoryIdentityType::RemoveMember).set_player_name_1(member.nickname());
  if (member.guild_member_type() == proto::GuildMemberRole::Master) ReplaceLeader(request, guildId);
}

void SetGuildRole(Request& request, uint64_t playerId, proto::GuildMemberRole::Enum role) {
  const uint64_t guildId = SummaryOf(request, playerId).guild_id();
  SetMembership(request, playerId, guildId, role);
  TellMembers(request, guildId);
  if (role == proto::GuildMemberRole::Master) TellOthers(request, guildId, Deed::GuildMaster, playerId);
  if (role == proto::GuildMemberRole::SubMaster) TellOthers(request, guildId, Deed::GuildSubMaster, playerId);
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
  if (type != std::string_view(kApplication)) return;
  for (const uint64_t id : MemberIds(request, guildId)) {
    const bool isOfficer = request.DataOf(id).guild_info().guild_member_role() != proto::GuildMemberRole::Member;
    if (isOfficer) TellOf(request, Deed::GuildAddRequest, playerId, id);
  }
}

void TakeRequest(Request& request, const char* type, uint64_t guildId, uint64_t playerId) {
  auto& open = *request.Shared<pmisc::GuildMemberRequestList>().mutable_list();
  const auto found = std::ranges::find_if(open, IsRequest(type, guildId, playerId));
  if (found == open.end()) RefuseInReply(net::ApiErrorCode::GuildNoRequestError);
  open.erase(found);
}

void ForgetRequestsOf(Request& request, uint64_t playerId) {
  ForgetRequests(request, [playerId](const auto& each) { return each.player_id() == playerId; });
}

void AnswerGuildRequests(Request& request) {
  const auto open = request.Shared<pmisc::GuildMemberRequestList>().list();
  for (const auto& each : open) {
    const bool isApplication = each.type() == kApplication;
    const auto* const guild = FindGuild(request, each.guild_id());
    const bool isUpToBots = isApplication ? !IsUpToPlayers(request, each.guild_id(), guild::GuildRight::AnswerRequests)
                                          : IsBot(request, each.player_id());
    if (!guild || guild->member_count() >= guild->member_max_count() || !isUpToBots) continue;
    if (!request.World().database.FindPlayer(each.player_id())) continue;  // deleted by an older version
    if (request.DataOf(each.player_id()).guild_info().guild_id() == 0)
      EnterGuild(request, each.guild_id(), each.player_id(), proto::GuildMemberRole::Member);
  }
}

namespace {

proto::GuildSummaryList ListGuildSummaries(Request& request) {
  proto::GuildSummaryList reply;
  for (const uint64_t id : request.Ids("id")) {
    const auto* const guild = FindGuild(request, id);
    if (!guild) continue;
    auto& summary = *reply.add_guilds() = *guild;
    summary.set_ranking_rank(GuildRank(request, *guild));
  }
  return reply;
}

const Routes summaryRoutes = {{"/guild/summary/list", ListGuildSummaries}};

}  // namespace
}  // namespace world
