// Enumerations in request fields. They are separate from the requests, so that rules can use them.

#pragma once

#include <cstdint>

namespace net {

// ---- Guilds.
enum class GuildJoinType { Approval = 1, Free = 2 };
enum class GuildDonateType { None, Dodo, MoonSand, StartSand };
enum class GuildMemberType { Member, Leader, SubLeader, None };
enum class GuildHistoryCategory { All, Donation, Growth, Activity, Reward };
enum class DungeonGuildDungeonPermission { MasterAndSubMaster = 1, Everyone = 2 };
enum class DungeonGuildDungeonResetPermission { Master = 1, MasterAndSubMaster = 2, Everyone = 3 };

// ---- Shops.
enum class ShopScene : uint8_t { Shop = 1, Guild = 2 };
enum class GachaDrawMode { Single = 1, Lump, Ticket, PaidSingle, DailyFreeSingle, DailyFreeLump, Ad };

}  // namespace net
