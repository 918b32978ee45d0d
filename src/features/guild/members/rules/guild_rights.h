// Who may do what in a guild. Screens ask it for their buttons, and the world before it does what a client asks for.

#pragma once

#include "net/api/enumerations.h"

namespace guild {

// What plain members may not do.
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
// By the guild's setting.
bool MayResetDungeons(net::GuildMemberType role, net::DungeonGuildDungeonResetPermission setting);

}  // namespace guild
