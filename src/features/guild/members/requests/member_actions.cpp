#include "features/guild/members/requests/member_actions.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "features/guild/members/rules/guild_rights.h"
#include "proto/nocontent.pb.h"
#include "ui/messages/notify_listener.h"

namespace guild {
namespace {

using app::Term;
using engine::Task;
using net::ApiErrorCode;
using net::GuildMemberType;
using Code = ApiErrorCode::Code;
using enum MemberAction;

// By MemberAction.
constexpr struct {
  const char *question, *done, *failed;
} kTexts[] = {
    {nullptr, "Guild/MessageMembersReceiveYell", "Guild/MessageMembersReceiveYellError"},
    {nullptr, "Guild/MessageMembersSendYell", "Guild/MessageMembersSendYellError"},
    {"Guild/DialogMembersConfirmDenial", "Guild/MessageMembersDenial", "Guild/MessageMembersDenialError"},
    {"Guild/DialogMembersConfirmApprove", "Guild/MessageMembersApprove", "Guild/MessageMembersApproveError"},
    {"Guild/DialogMembersConfirmCancelInviting", "Guild/MessageMembersCancelInviting",
     "Guild/MessageMembersCancelInvitingError"},
    {"Guild/DialogMembersConfirmDismissalSubMaster", "Guild/MessageMembersDismissalSubMaster",
     "Guild/MessageMembersDismissalSubMasterError"},
    {"Guild/DialogMembersConfirmExpulsion", "Guild/MessageMembersExpulsion", "Guild/MessageMembersExpulsionError"},
    {"Guild/DialogMembersConfirmAppointmentMaster", "Guild/MessageMembersAppointmentMaster",
     "Guild/MessageMembersAppointmentMasterError"},
    {"Guild/DialogMembersConfirmAppointmentSubMaster", "Guild/MessageMembersAppointmentSubMaster",
     "Guild/MessageMembersAppointmentSubMasterError"},
};

// Refusals with their own text.
constexpr struct {
  MemberAction action;
  Code code;
  const char* term;
} kRefusals[] = {
    {Deny, Code::GuildNoRequestError, "ServerError/Body7025"},
    {Approve, Code::GuildNoRequestError, "ServerError/Body7025"},
    {CancelInvitation, Code::GuildNoRequestError, "ServerError/Body7025"},
    {Approve, Code::GuildMemberLimitError, "Guild/MessageMembersMembersFull"},
    {Approve, Code::NoAddOrRemoveGuildMemberInGvgError, "Guild/MessageMembersApproveErrorGvG"},
    {Approve, Code::GveInSessionError, "GvE/DialogBodyFunctionalLimitation"},
    {Expel, Code::GuildPermissionError, "Guild/MessageMembersExpulsionErrorNew"},
    {Expel, Code::NoAddOrRemoveGuildMemberInGvgError, "Guild/MessageMembersExpulsionErrorGvG"},
    {Expel, Code::GveInSessionError, "GvE/DialogBodyFunctionalLimitation"},
};

net::Call<proto::Nocontent> RequestOf(MemberAction action, uint64_t playerId) {
  switch (action) {
    case Deny:
      return net::GuildJoinApi::RejectAsync(playerId);
    case Approve:
      return net::GuildJoinApi::ApproveAsync(playerId);
    case CancelInvitation:
      return net::GuildInviteApi::RemoveAsync(playerId);
    case Expel:
      return net::GuildMemberApi::ExcludeAsync(playerId);
    case AppointMaster:
      return net::GuildMemberApi::RoleSetAsync(playerId, GuildMemberType::Leader);
    case AppointSubMaster:
      return net::GuildMemberApi::RoleSetAsync(playerId, GuildMemberType::SubLeader);
    default:
      return net::GuildMemberApi::RoleSetAsync(playerId, GuildMemberType::Member);
  }
}

void SetRole(const GuildMembers& members, uint64_t playerId, GuildMemberType role) {
  for (const MemberRow& row : members.GetList(MembersTab::Member))
    if (auto& player = *row->mutable_player_summary(); player.player_id() == playerId)
      player.set_guild_member_type(static_cast<uint32_t>(role));
}

}  // namespace

std::vector<MemberAction> ActionsOf(MembersTab tab, GuildMemberType own, GuildMemberType other, bool isSelf) {
  const bool mayAppoint = HasRight(own, GuildRight::AppointMembers);
  switch (tab) {
    case MembersTab::Member:
      return isSelf ? std::vector<MemberAction>() : std::vector{ReceiveYell, SendYell};
    case MembersTab::ApprovalPending:
      return {Deny, Approve};
    case MembersTab::Invitation:
      return {CancelInvitation};
    case MembersTab::Management:
      if (mayAppoint && other == GuildMemberType::SubLeader) return {DismissSubMaster, Expel};
      if (MayExpel(own, other)) return {Expel};
      return {};
    default:
      if (mayAppoint && other == GuildMemberType::Member) return {AppointSubMaster, AppointMaster};
      if (mayAppoint && other == GuildMemberType::SubLeader) return {AppointMaster};
      return {};
  }
}

bool IsPossible(MemberAction action, GuildMemberType own, const proto::GuildMember& member) {
  if (action == ReceiveYell) return member.has_yell() != 0;
  if (action == SendYell) return member.can_send_yell() != 0;
  return HasRight(own, GuildRight::AnswerRequests);
}

Task<Code> Send(MemberAction action, uint64_t playerId) {
  const auto reply = co_await RequestOf(action, playerId);
  co_return ApiErrorCode::Get(reply->error());
}

void Apply(MemberAction action, MembersTab tab, uint64_t playerId, uint64_t ownId, GuildMembers& members) {
  switch (action) {
    case DismissSubMaster:
      return SetRole(members, playerId, GuildMemberType::Member);
    case AppointSubMaster:
      return SetRole(members, playerId, GuildMemberType::SubLeader);
    case AppointMaster:
      SetRole(members, ownId, GuildMemberType::Member);
      return SetRole(members, playerId, GuildMemberType::Leader);
    default:
      if (tab == MembersTab::ApprovalPending) ui::NotifyListener::Instance().CloseGuildRequest(playerId);
      return members.Remove(tab, playerId);
  }
}

std::string QuestionOf(MemberAction action, const std::string& name) {
  return Term(kTexts[static_cast<size_t>(action)].question, name);
}

std::string TextOf(MemberAction action, const std::string& name, Code code) {
  const auto& texts = kTexts[static_cast<size_t>(action)];
  if (code == Code::None) return Term(texts.done, name);
  for (const auto& refusal : kRefusals)
    if (refusal.action == action && refusal.code == code) return Term(refusal.term);
  return Term(texts.failed, name);
}

// ---- yells

Task<YellResult> ExchangeYells(MemberAction action, MemberRows rows, std::shared_ptr<GuildMembers> members,
                               uint32_t yellsPerDay) {
  const bool isSending = action == SendYell;
  std::vector<uint64_t> ids;
  for (const MemberRow& row : rows) ids.push_back(row->player_summary().player_id());
  const auto reply = co_await (isSending ? net::GuildYellApi::SendAsync(ids) : net::GuildYellApi::ReceiveAsync(ids));
  YellResult result{.code = ApiErrorCode::Get(reply->error()),
                    .players = static_cast<size_t>(reply->player_ids_size()),
                    .gain = isSending ? reply->guild_coin() : reply->dodo()};
  if (result.code != Code::None) co_return result;
  for (const MemberRow& row : rows) {
    if (std::ranges::count(reply->player_ids(), row->player_summary().player_id()) == 0) continue;
    isSending ? row->set_can_send_yell(0) : row->set_has_yell(0);
  }
  if (isSending) members->SetTodaySentCount(reply->today_sent_count(), yellsPerDay);
  co_return result;
}

std::string TextOf(MemberAction action, const YellResult& result) {
  const auto& texts = kTexts[static_cast<size_t>(action)];
  return result.code == Code::None ? Term(texts.done, result.players, result.gain) : Term(texts.failed);
}

}  // namespace guild
