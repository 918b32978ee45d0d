// Searching, joining and founding guilds.

#include "app/clock/app_date_time.h"
#include "app/text/alike_names.h"
#include "features/guild/hall/rules/guild_texts.h"
#include "master/master_util.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "world/belongings.h"
#include "world/database.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/handlers/social/player_summaries.h"
#include "world/periods.h"
#include "world/routes.h"

namespace world {
namespace {

using Code = net::ApiErrorCode::Code;
using JoinResult = net::GuildJoinApi::GuildRequestJoinResultType;
using Summaries = google::protobuf::RepeatedPtrField<proto::GuildSummary>;

// ---- lists

// The guild's name, if the sender was deleted or belongs to an invitation of an older version, which has none.
std::string SenderOf(Request& request, const pmisc::GuildMemberRequest& invitation, const proto::GuildSummary& guild) {
  const uint64_t id = invitation.sender_player_id();
  // The database is asked first, so that SummaryOf is called just for a player who exists.
  return request.World().database.FindPlayer(id) ? SummaryOf(request, id).nickname() : guild.name();
}

// Joins the guild's summary, its settings and its search entry with what connects it to the
// requesting player. Two players can therefore get different entries for the same guild.
proto::GuildForList ListEntry(Request& request, const proto::GuildSummary& summary) {
  const pmisc::Guild& guild = GuildById(request, summary.guild_id());
  proto::GuildForList entry;
  entry.set_guild_id(summary.guild_id());
  entry.set_name(summary.name());
  entry.set_symbol(summary.symbol());
  entry.set_symbol_frame(summary.symbol_frame());
  entry.set_symbol_frame_color(summary.symbol_frame_color());
  entry.set_member_count(summary.member_count());
  entry.set_member_max_count(summary.member_max_count());
  entry.set_lv(summary.lv());
  entry.set_power(summary.power());
  entry.set_join_type(guild.join_type());
  entry.set_play_style(guild.play_style());
  entry.set_recruitment_target(guild.recruitment_target());
  const auto founded = FoundedAt(request, summary.guild_id());
  // Without a known date the age is made up from the level, at 30 days per level: a guild of level
  // 5 seems to be 150 days old. The cast must come before the minus sign, because the level is
  // unsigned and would wrap around to a huge number.
  entry.set_created_at(founded ? app::AppDateTime::GetUtcHexText(*founded)
                               : request.Date(-static_cast<int64_t>(summary.lv()) * 30 * 24 * 60 * 60));
  entry.set_is_recommend(SearchEntryOf(request, summary.guild_id()).is_recommend());
  // The loop doesn't stop at the first match. If there are several invitations from this guild,
  // the last one in the list names the inviter.
  for (const auto& each : request.Shared<pmisc::GuildMemberRequestList>().list()) {
    const bool isInvitation = each.type() == kInvitation && each.guild_id() == summary.guild_id();
    if (!isInvitation || each.player_id() != request.PlayerId()) continue;
    entry.set_is_invited(1);
    entry.set_inviter_player_name(SenderOf(request, each, summary));
  }
  entry.set_is_join_requesting(HasRequest(request, kApplication, summary.guild_id(), request.PlayerId()));
  return entry;
}

// Builds the complete entry of a guild before testing it, because the tests read fields that exist
// just there, such as `is_invited`. The reply keeps the order of the shared list. `Reply` can be
// any message with a repeated field `guilds` of this entry type.
template <class Reply, class Test>
Reply ListGuilds(Request& request, Test test) {
  Reply reply;
  for (const auto& summary : request.Shared<proto::GuildSummaryList>().guilds()) {
    const auto entry = ListEntry(request, summary);
    if (test(entry)) *reply.add_guilds() = entry;
  }
  return reply;
}

// Without the flag guilds of all join types pass. With it, those remain that can be entered
// without approval.
bool IsOpenEnough(const Request& request, const proto::GuildForList& guild) {
  return !request.Flag("only_free") || guild.join_type() == static_cast<uint32_t>(net::GuildJoinType::Free);
}

proto::GuildRecommendList Recommend(Request& request) {
  return ListGuilds<proto::GuildRecommendList>(request, [&](const proto::GuildForList& guild) {
    // Full guilds are left out: 19 of 20 members is still shown, 20 of 20 is not.
    return guild.is_recommend() != 0 && IsOpenEnough(request, guild) && guild.member_count() < guild.member_max_count();
  });
}

proto::GuildSearchList Search(Request& request) {
  // The word and the names go through the same folding, so that they are compared in the same
  // form. An empty word is found in any name and so doesn't narrow the search.
  const std::string word = app::FoldText(request.Text("word"));
  // Zero means that the player has not chosen a style or target, and the filter is skipped.
  const uint32_t style = request.Number("play_style"), target = request.Number("recruitment_target");
  return ListGuilds<proto::GuildSearchList>(request, [&](const proto::GuildForList& guild) {
    return IsOpenEnough(request, guild) && app::FoldText(guild.name()).find(word) != std::string::npos &&
           (style == 0 || style == guild.play_style()) && (target == 0 || target == guild.recruitment_target());
  });
}

// The list is made from the existing guilds, not from the invitations, so an invitation to a guild
// that is gone doesn't show up.
proto::PlayerGuildInviteRequestList ListInvitations(Request& request) {
  return ListGuilds<proto::PlayerGuildInviteRequestList>(request,
                                                         [](const auto& guild) { return guild.is_invited() != 0; });
}

proto::PlayerGuildJoinRequestList ListApplications(Request& request) {
  return ListGuilds<proto::PlayerGuildJoinRequestList>(
      request, [](const auto& guild) { return guild.is_join_requesting() != 0; });
}

// ---- joining

proto::GuildPenalty Penalty(Request& request) {
  constexpr uint32_t kWait = 10 * 60;
  proto::GuildPenalty reply;
  // This is a reference to the stored date, not a copy, so LimitDate works on the player's record.
  // NoteLeaving writes the date when a player leaves or breaks up a guild.
  std::string& last = *request.Private<pmisc::GuildMemberActionSummary>().mutable_last_leaving_at();
  LimitDate(request, last);
  // A player who has never left a guild has no date and needn't wait. `next_interval` still tells
  // how long the wait would be after leaving.
  reply.set_interval(last.empty() ? 0 : kWait);
  reply.set_next_interval(kWait);
  // A date is filled in even for those who never left. One second ago, together with an interval
  // of 0, passes the strict comparison in RequireNoGuild, which the present second might not.
  reply.set_last_leaving_at(last.empty() ? request.Date(-1) : last);
  return reply;
}

void RequireNoGuild(Request& request) {
  // A guild id of 0 means that the player is in no guild.
  if (request.Data().guild_info().guild_id() != 0) RefuseInReply(Code::OtherGuildMemberError);
  const auto penalty = Penalty(request);
  // The check uses the same reply that the client gets from Penalty, so both go by the same wait.
  // Whoever left at 12:00:00 is still refused at 12:10:00 and accepted after that.
  const auto left = app::AppDateTime::ParseDateTime(penalty.last_leaving_at());
  Require(request.Now() > left.AddSeconds(static_cast<double>(penalty.interval())), "the player left a guild lately");
}

// The guild may have been deleted since the client loaded its list. The code relies on
// RefuseInReply not returning, as the pointer is dereferenced right after it.
proto::GuildSummary& RequestedGuild(Request& request) {
  auto* const guild = FindGuild(request, request.Id("id"));
  if (!guild) RefuseInReply(Code::GuildDeletedError);
  return *guild;
}

// Leads either straight into the guild or to an application, which waits until Approve or Reject
// in leading.cpp takes it. The type in the reply tells the client which of the two happened.
proto::GuildRequestJoinResult AskToJoin(Request& request) {
  RequireNoGuild(request);
  auto& guild = RequestedGuild(request);
  const bool isFree =
      GuildById(request, guild.guild_id()).join_type() == static_cast<uint32_t>(net::GuildJoinType::Free);
  if (isFree)
    EnterGuild(request, guild.guild_id(), request.PlayerId(), proto::GuildMemberRole::Member);
  else
    AddRequest(request, kApplication, guild.guild_id(), request.PlayerId(), request.Text("comment"));
  proto::GuildRequestJoinResult reply;
  reply.set_type(static_cast<uint32_t>(isFree ? JoinResult::Joined : JoinResult::ApprovalPending));
  return reply;
}

// The application is looked up with the player's own id, so that nobody withdraws that of another
// player.
void WithdrawApplication(Request& request) { TakeRequest(request, kApplication, request.Id("id"), request.PlayerId()); }

proto::GuildApproveInviteResult AcceptInvitation(Request& request) {
  RequireNoGuild(request);
  auto& guild = RequestedGuild(request);
  // The guild's join type plays no part here: the invitation takes the place of an approval. It is
  // taken before the player enters.
  TakeRequest(request, kInvitation, guild.guild_id(), request.PlayerId());
  EnterGuild(request, guild.guild_id(), request.PlayerId(), proto::GuildMemberRole::Member);
  proto::GuildApproveInviteResult reply;
  reply.set_type(static_cast<uint32_t>(JoinResult::Joined));
  return reply;
}

void RefuseInvitation(Request& request) { TakeRequest(request, kInvitation, request.Id("id"), request.PlayerId()); }

// ---- founding

void Found(Request& request) {
  RequireNoGuild(request);
  auto& guilds = *request.Shared<proto::GuildSummaryList>().mutable_guilds();
  // The name is settled before the payment, so that one which is turned down costs nothing.
  const std::string name = RequestedGuildName(request);
  Pay(request, app::Currency::Dodo, master::MasterUtil::GetConstantValue<uint32_t>("guild_require_dodo_create", 100));

  auto& guild = *guilds.Add();
  guild.set_guild_id(request.NewId());
  guild.set_name(name);
  guild.set_symbol(request.Number("symbol"));
  guild.set_symbol_frame(request.Number("symbol_frame"));
  guild.set_symbol_frame_color(request.Number("symbol_frame_color"));
  guild.set_lv(1);
  guild.set_member_max_count(master::MasterUtil::GetConstantValue<uint32_t>("guild_default_member_num", 20));
  // A guild consists of two records. The summary holds what lists show, while the join type
  // belongs to the settings, which GuildById returns for the new id.
  GuildById(request, guild.guild_id()).set_join_type(static_cast<uint32_t>(net::GuildJoinType::Free));
  // The founder enters last, when the level, the member limit and the join type are in place.
  EnterGuild(request, guild.guild_id(), request.PlayerId(), proto::GuildMemberRole::Master);
}

const Routes joiningRoutes = {{"/guild/recommend/list", Recommend},
                              {"/guild/search/list", Search},
                              {"/guild/player/invite/request/list", ListInvitations},
                              {"/guild/player/join/request/list", ListApplications},
                              {"/guild/penalty", Penalty},
                              {"/guild/join/request", AskToJoin},
                              {"/guild/join/remove", WithdrawApplication},
                              {"/guild/invite/approve", AcceptInvitation},
                              {"/guild/invite/reject", RefuseInvitation},
                              {"/guild/create", Found}};

}  // namespace
}  // namespace world
