// The rights of a guild's members by role. Screens check them for their buttons, and the local world for each request.

#pragma once

#include "net/api/enumerations.h"

namespace guild {

// Actions that plain members can't do.
enum class GuildRight {
  EditSettings,  // and the guild's texts, boards and symbol
  Rename,
  BreakUp,
  AnswerRequests,  // of players who want to join, and withdraw invitations
  ExpelMembers,
  ExpelDeputies,
  AppointMembers,
  BuildCastle,
  GiveFromWarehouse,
  FinishMissions,  // at once, for the guild's star sand
  GiveUpDungeons,
  SummonBeasts,
  RaiseBuffs,
  BuyLeadersGoods,
  OrderAssaults,
  Bid,
  ResignField,
  ArrangePractice,
  SurrenderWar
};

bool HasRight(net::GuildMemberType role, GuildRight right);

bool MayExpel(net::GuildMemberType role, net::GuildMemberType other);
// Depends on the guild's setting.
bool MayResetDungeons(net::GuildMemberType role, net::DungeonGuildDungeonResetPermission setting);

}  // namespace guild
