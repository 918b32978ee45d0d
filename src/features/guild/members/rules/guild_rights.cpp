#include "features/guild/members/rules/guild_rights.h"

#include <algorithm>

namespace guild {
namespace {

using net::GuildMemberType;
using enum GuildRight;

// The leader has all rights.
constexpr GuildRight kRightsOfDeputies[] = {
    EditSettings, AnswerRequests, ExpelMembers,  BuildCastle, FinishMissions,  GiveUpDungeons,
    SummonBeasts, RaiseBuffs,     OrderAssaults, Bid,         ArrangePractice, SurrenderWar};

}  // namespace

bool HasRight(GuildMemberType role, GuildRight right) {
  return role == GuildMemberType::Leader ||
         (role == GuildMemberType::SubLeader && std::ranges::count(kRightsOfDeputies, right) > 0);
}

bool MayExpel(GuildMemberType role, GuildMemberType other) {
  if (other == GuildMemberType::Member) return HasRight(role, ExpelMembers);
  return other == GuildMemberType::SubLeader && HasRight(role, ExpelDeputies);
}

bool MayResetDungeons(GuildMemberType role, net::DungeonGuildDungeonResetPermission setting) {
  using Setting = net::DungeonGuildDungeonResetPermission;
  switch (setting) {
    case Setting::Everyone:
      return true;
    case Setting::MasterAndSubMaster:
      return role == GuildMemberType::Leader || role == GuildMemberType::SubLeader;
    case Setting::Master:
      return role == GuildMemberType::Leader;
  }
  return false;
}

}  // namespace guild
