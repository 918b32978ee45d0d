// What members can do for and with each other, and what they are told about it.

#pragma once

#include "features/guild/members/rules/member_lists.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"

namespace guild {

enum class MemberAction {
  ReceiveYell,
  SendYell,
  Deny,
  Approve,
  CancelInvitation,
  DismissSubMaster,
  Expel,
  AppointMaster,
  AppointSubMaster
};

// The buttons of a row, by the roles of the player and of the row.
std::vector<MemberAction> ActionsOf(MembersTab tab, net::GuildMemberType own, net::GuildMemberType other, bool isSelf);
// Plain members see how requests are answered, but only the others answer them.
bool IsPossible(MemberAction action, net::GuildMemberType own, const proto::GuildMember& member);

// ---- for everything but yells

engine::Task<net::ApiErrorCode::Code> Send(MemberAction action, uint64_t playerId);
// What changes in the lists when it is done, even if they have been loaded anew meanwhile. The new leader takes the
// role from the player.
void Apply(MemberAction action, MembersTab tab, uint64_t playerId, uint64_t ownId, GuildMembers& members);

std::string QuestionOf(MemberAction action, const std::string& name);
std::string TextOf(MemberAction action, const std::string& name, net::ApiErrorCode::Code code);

// ---- yells

struct YellResult {
  net::ApiErrorCode::Code code = net::ApiErrorCode::None;
  size_t players = 0;  // that it reached
  uint64_t gain = 0;   // guild coins for sending, dodo for receiving
};

// To or from everybody in `rows`, who must not be empty.
engine::Task<YellResult> ExchangeYells(MemberAction action, MemberRows rows, std::shared_ptr<GuildMembers> members,
                                       uint32_t yellsPerDay);
std::string TextOf(MemberAction action, const YellResult& result);

}  // namespace guild
