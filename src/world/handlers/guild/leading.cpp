// Requests of a guild's leader and deputies, and leaving a guild.

#include <algorithm>

#include "features/guild/hall/rules/guild_texts.h"
#include "master/master_util.h"
#include "net/errors/api_error_code.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "world/database.h"
#include "world/handlers/guild/deputies.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/handlers/social/player_summaries.h"
#include "world/notices.h"
#include "world/routes.h"

namespace world {
namespace {

using Code = net::ApiErrorCode::Code;
using guild::GuildRight;
using HistoryKind = proto::GuildHistoryIdentityType;

// The price is paid with the guild's stars, not the player's. Both refusals come before the first
// change, so a refused request costs nothing and starts no new lock.
void UpdateSymbol(Request& request) {
  auto& guild = GuildOfPlayer(request, GuildRight::EditSettings);
  const auto price = master::MasterUtil::GetConstantValue<uint32_t>("guild_require_star_update_symbol", 1);
  if (guild.star() < price) RefuseInReply(Code::UpdateGuildSymbolError);
  if (SymbolLockedUntil(request, guild.id())) RefuseInReply(Code::GuildSymbolIntervalError);
  guild.set_star(guild.star() - price);
  LockSymbol(request, guild.id());

  // The symbol is part of the summary, which lists of guilds read, whereas the stars are part of
  // the guild's own record. That is why two records are changed.
  auto& summary = *FindGuild(request, guild.id());
  summary.set_symbol(request.Number("symbol"));
  summary.set_symbol_frame(request.Number("symbol_frame"));
  summary.set_symbol_frame_color(request.Number("symbol_frame_color"));
  TellMembers(request, guild.id());
}

// Overwrites all of these settings at once, so the client has to send those that stay the same as
// well.
void UpdateSetting(Request& request) {
  auto& guild = GuildOfPlayer(request, GuildRight::EditSettings);
  guild.set_join_type(request.Number("join_type"));
  guild.set_dungeon_type(request.Number("dungeon_type"));
  guild.set_dungeon_reset_type(request.Number("dungeon_reset_type"));
  guild.set_play_style(request.Number("play_style"));
  guild.set_recruitment_target(request.Number("recruitment_target"));
  // The recommendation is kept in the guild's search entry. ListEntry in joining.cpp reads it from
  // there for the list of recommended guilds.
  SearchEntryOf(request, guild.id()).set_is_recommend(request.Flag("is_recommend"));
}

void UpdateDescription(Request& request) {
  GuildOfPlayer(request, GuildRight::EditSettings).set_description(request.Text("description"));
}

void UpdateMessage(Request& request) {
  GuildOfPlayer(request, GuildRight::EditSettings).set_message(request.Text("message"));
}

void ChangeName(Request& request) {
  auto& guild = GuildOfPlayer(request, GuildRight::Rename);
  // The name and the price are checked before anything is written, so that a refused request
  // leaves the dodo and the old name as they were.
  const std::string name = RequestedGuildName(request);
  const auto price = master::MasterUtil::GetConstantValue<uint32_t>("guild_name_change_need_cost");
  Require(guild.dodo() >= price, "the guild has too little dodo");
  guild.set_dodo(guild.dodo() - price);
  guild.set_name_changed_at(request.Date());
  // Lists and searches take the name from the summary, so it is changed there.
  FindGuild(request, guild.id())->set_name(name);
  TellMembers(request, guild.id());
  // AddHistory sets the id, the kind and the date. The new name, which belongs to this kind of
  // entry, is filled in here.
  AddHistory(request, guild.id(), HistoryKind::ChangeName).set_guild_name(name);
  for (const uint64_t id : OtherMemberIds(request, guild.id()))
    TellOf(request, proto::PushNotificationGenericType::GuildChangeName, name, id);
}

// ---- boards

pmisc::GuildBoard& RequestedBoard(Request& request) {
  // Boards are counted from 1. With a limit of 6 the numbers 1 to 6 are valid, and 0 and 7 are
  // refused before BoardOf is called. The handlers for the title, the text and the place all come
  // through here, so the check of the number and the required right are the same for them.
  const uint32_t number = request.Number("seq");
  Require(1 <= number && number <= master::MasterUtil::GetConstantValue<uint32_t>("guild_chat_limit_value", 6),
          "the guild has no such board");
  return BoardOf(request, GuildOfPlayer(request, GuildRight::EditSettings).id(), number);
}

void UpdateBoardTitle(Request& request) {
  auto& board = RequestedBoard(request);
  board.set_title(request.Text("text"));
  TellMembers(request, board.guild_id());
}

void UpdateBoardMessage(Request& request) {
  auto& board = RequestedBoard(request);
  constexpr size_t kLongest = 330;  // including the line breaks that the client adds
  board.set_message(request.Text("text", kLongest));
  TellMembers(request, board.guild_id());
}

// Each place shows one board. Choosing the announcement again removes it.
void UpdateBoardShow(Request& request) {
  auto& chosen = RequestedBoard(request);
  const auto place = request.Member<proto::GuildBoardType::Enum>("board_type");
  // This has to be read before the loop, which also changes the chosen board. If board 2 is the
  // announcement and is chosen again, no board is left as one. If board 3 is chosen instead, 3
  // gets the flag and 2 loses it.
  const bool wasAnnounced = chosen.is_guild_announcement() != 0;
  for (auto& board : *request.Shared<pmisc::GuildBoardList>().mutable_list()) {
    if (board.guild_id() != chosen.guild_id()) continue;
    const bool isChosen = board.seq() == chosen.seq();
    // Just the flag of the requested place is touched, so a board can be shown in several places.
    // Setting it to `isChosen` on all boards of the guild also clears the one that was shown
    // before. Unlike the announcement, the two top places keep their board when it is chosen
    // again.
    if (place == proto::GuildBoardType::GuildTop) board.set_is_guild_top(isChosen);
    if (place == proto::GuildBoardType::GveTop) board.set_is_gve_top(isChosen);
    if (place == proto::GuildBoardType::GuildAnnouncement) board.set_is_guild_announcement(isChosen && !wasAnnounced);
  }
  TellMembers(request, chosen.guild_id());
}

// ---- requests and invitations

template <class Reply>
Reply ListRequests(Request& request, const char* type) {
  // The guild is that of the player and not a parameter of the request, so that nobody reads the
  // requests of another guild.
  const uint64_t guildId = GuildOfPlayer(request).id();
  Reply reply;
  for (const auto& each : request.Shared<pmisc::GuildMemberRequestList>().list()) {
    // Requests of deleted players may still be in the list. They are skipped here, before
    // SummaryOf is asked about a player who no longer exists.
    const bool isDeleted = !request.World().database.FindPlayer(each.player_id());
    if (each.type() != type || each.guild_id() != guildId || isDeleted) continue;
    auto& entry = *reply.add_requests();
    *entry.mutable_player_summary() = SummaryOf(request, each.player_id());
    entry.set_request_comment(each.comment());
  }
  return reply;
}

proto::GuildJoinRequestList ListApplicants(Request& request) {
  return ListRequests<proto::GuildJoinRequestList>(request, kApplication);
}

proto::GuildInviteRequestList ListInvited(Request& request) {
  return ListRequests<proto::GuildInviteRequestList>(request, kInvitation);
}

void Approve(Request& request) {
  // The request names just the applicant. The guild comes from the player who answers, who can
  // therefore approve applications to the own guild alone.
  const uint64_t guildId = GuildOfPlayer(request, GuildRight::AnswerRequests).id(),
                 playerId = request.Id("target_player_id");
  TakeRequest(request, kApplication, guildId, playerId);
  EnterGuild(request, guildId, playerId, proto::GuildMemberRole::Member);
}

void Reject(Request& request) {
  TakeRequest(request, kApplication, GuildOfPlayer(request, GuildRight::AnswerRequests).id(),
              request.Id("target_player_id"));
}

// A bot accepts after a while. Players who have blocked the sender don't get the invitation.
void Invite(Request& request) {
  // No right is asked for here, so any member can invite, while WithdrawInvitation needs the right
  // to answer requests.
  const uint64_t playerId = request.Id("target_player_id"), guildId = GuildOfPlayer(request).id();
  if (!request.World().database.FindPlayer(playerId)) RefuseInReply(Code::NoneFriendRequestTargetError);
  // A block isn't reported as an error. The sender gets the same reply as for an invitation that
  // was stored, and so doesn't learn of the block.
  if (!request.DataOf(playerId).block().list().contains(request.PlayerId()))
    AddRequest(request, kInvitation, guildId, playerId, "");
}

void WithdrawInvitation(Request& request) {
  TakeRequest(request, kInvitation, GuildOfPlayer(request, GuildRight::AnswerRequests).id(),
              request.Id("target_player_id"));
}

// ---- members

proto::PlayerSummary Member(Request& request, uint64_t playerId) {
  // The search covers the player's own guild, so SetRole and Expel can't reach members of another
  // one. The result is a copy and keeps the member's old role and name after later changes.
  for (auto& member : MembersOf(request, GuildOfPlayer(request).id()))
    if (member.player_id() == playerId) return member;
  RefuseInReply(Code::NoGuildMemberError);
}

void SetRole(Request& request) {
  using Role = proto::GuildMemberRole;
  const auto member = Member(request, request.Id("target_player_id"));
  const uint64_t playerId = member.player_id();
  const auto role = request.Member<Role::Enum>("role");
  const auto own = request.Data().guild_info().guild_member_role();
  const bool isSelf = playerId == request.PlayerId();
  // This is the one case in which players may change their own role: a deputy becomes an ordinary
  // member. A leader who picks themselves is refused, whatever the role.
  const bool resigns = isSelf && own == Role::SubMaster && role == Role::Member;
  // A leader passes the role on to another member. Nobody can give it up.
  if (!resigns && (isSelf || !HasRight(request, GuildRight::AppointMembers))) RefuseInReply(Code::GuildPermissionError);
  // The old leader steps down before the new one is appointed, so there are never two. The right
  // was checked above, because after this step the player would no longer hold the leader's role.
  if (role == Role::Master) SetGuildRole(request, request.PlayerId(), Role::Member);
  SetGuildRole(request, playerId, role);

  auto& entry = AddHistory(request, member.guild_id(),
                           role == Role::Master      ? HistoryKind::TransferMaster
                           : role == Role::SubMaster ? HistoryKind::SetSubMaster
                                                     : HistoryKind::RemoveSubMaster);
  // For a transfer the first name is the old leader and the second the new one. If A hands over to
  // B, the entry holds A and B; if A makes B a deputy, it holds just B.
  entry.set_player_name_1(role == Role::Master ? request.Player().nickname() : member.nickname());
  entry.set_player_name_2(role == Role::Master ? member.nickname() : "");
}

void Expel(Request& request) {
  const auto member = Member(request, request.Id("target_player_id"));
  // The roles in the player's data and the types that the rules use are separate enums. The casts
  // depend on both having the same numbers.
  const auto own = static_cast<net::GuildMemberType>(request.Data().guild_info().guild_member_role());
  // The role alone is not enough: a deputy who counts as new can't expel anyone, even where
  // MayExpel would allow it.
  if (!guild::MayExpel(own, static_cast<net::GuildMemberType>(member.guild_member_type())) ||
      IsNewDeputy(request, request.PlayerId()))
    RefuseInReply(Code::GuildPermissionError);
  // NoteLeaving isn't called here. It writes to the records of the player who sends the request,
  // so the one who expels would have to wait before joining a guild.
  LeaveGuild(request, member.player_id());
}

// ---- leaving

void NoteLeaving(Request& request) {
  // The date starts the wait of ten minutes that Penalty in joining.cpp reports and RequireNoGuild
  // enforces. Callers note it after LeaveGuild, so that a refused request causes no wait.
  auto& actions = request.Private<pmisc::GuildMemberActionSummary>();
  actions.set_leave_count(actions.leave_count() + 1);
  actions.set_last_leaving_at(request.Date());
}

void Leave(Request& request) {
  GuildOfPlayer(request);
  // A leader has to pass the role on with SetRole first, or use BreakUp when nobody else is left.
  if (request.Data().guild_info().guild_member_role() == proto::GuildMemberRole::Master)
    RefuseInReply(Code::GuildPermissionError);
  LeaveGuild(request, request.PlayerId());
  NoteLeaving(request);
}

void BreakUp(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request, GuildRight::BreakUp).id();
  // A size of 1 means that the leader is alone. With 2 or more members the request is refused, so
  // nobody loses the guild through another's decision.
  if (MembersOf(request, guildId).size() > 1) RefuseInReply(Code::GuildPermissionError);
  // The guild isn't deleted in this function. It makes the same call as Leave, and LeaveGuild has
  // to deal with a guild whose last member goes.
  LeaveGuild(request, request.PlayerId());
  NoteLeaving(request);
}

const Routes leadingRoutes = {{"/guild/update/symbol", UpdateSymbol},
                              {"/guild/update/setting", UpdateSetting},
                              {"/guild/update/description", UpdateDescription},
                              {"/guild/update/message", UpdateMessage},
                              {"/guild/change/name", ChangeName},
                              {"/guild/update/boardtitle", UpdateBoardTitle},
                              {"/guild/update/boardmessage", UpdateBoardMessage},
                              {"/guild/update/boardshow", UpdateBoardShow},
                              {"/guild/member/leave", Leave},
                              {"/guild/breakup", BreakUp},
                              {"/guild/join/request/list", ListApplicants},
                              {"/guild/join/approve", Approve},
                              {"/guild/join/reject", Reject},
                              {"/guild/invite/request/list", ListInvited},
                              {"/guild/invite/request", Invite},
                              {"/guild/invite/remove", WithdrawInvitation},
                              {"/guild/member/role/set", SetRole},
                              {"/guild/member/exclude", Expel}};

}  // namespace
}  // namespace world
