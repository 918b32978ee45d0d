// Which guilds the search screen lists, and in which order.

#pragma once

#include "features/guild/hall/rules/guild_args.h"

namespace guild {

using Category = GuildSearchArgs::Category;
using GuildList = std::vector<proto::GuildForList>;

// What the player has chosen on the search screen. The device remembers it.
struct GuildSearchSettings {
  enum class SortKey { GuildLv, TotalCombatPower, MemberNum, CreateDate };

  static GuildSearchSettings Load();
  void Save() const;

  // A key that this version doesn't know leaves the server's order.
  void Sort(GuildList& guilds) const;

  SortKey sortKey = SortKey::GuildLv;
  bool isAscending = false;
  bool isFreeOnly = true;  // only guilds that anybody may join
  int playStyle = 0, recruitmentTarget = 0;
};

// Without the player's own guild. Guilds that have a tab of their own aren't recommended, too.
GuildList ListedGuilds(Category category, GuildList guilds, uint64_t ownGuildId);

}  // namespace guild
