// The actions on the member screen, and their messages.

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

// Returns the buttons of a row. `own` is the player's role, `other` that of the row's member.
std::vector<MemberAction> ActionsOf(MembersTab tab, net::GuildMemberType own, net::GuildMemberType other, bool isSelf);
// Tells whether a button is enabled. Plain members see the buttons for requests, but can't use them.
bool IsPossible(MemberAction action, net::GuildMemberType own, const proto::GuildMember& member);

// ---- all actions except yells

engine::Task<net::ApiErrorCode::Code> Send(MemberAction action, uint64_t playerId);
// Applies a finished action to the lists, which may have been reloaded meanwhile. If the player appoints a new leader,
// they become a plain member.
void Apply(MemberAction action, MembersTab tab, uint64_t playerId, uint64_t ownId, GuildMembers& members);

std::string QuestionOf(MemberAction action, const std::string& name);
std::string TextOf(MemberAction action, const std::string& name, net::ApiErrorCode::Code code);

// ---- yells

struct YellResult {
  net::ApiErrorCode::Code code = net::ApiErrorCode::None;
  size_t players = 0;  // who were reached
  uint64_t gain = 0;   // guild coins for sending, dodo for receiving
};

// Sends or receives the yells of all `rows`, which must not be empty.
engine::Task<YellResult> ExchangeYells(MemberAction action, MemberRows rows, std::shared_ptr<GuildMembers> members,
                                       uint32_t yellsPerDay);
std::string TextOf(MemberAction action, const YellResult& result);

}  // namespace guild
