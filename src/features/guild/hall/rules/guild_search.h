// The guilds on the search screen and their order.

#pragma once

#include "features/guild/hall/rules/guild_args.h"

namespace guild {

using Category = GuildSearchArgs::Category;
using GuildList = std::vector<proto::GuildForList>;

// The player's choices on the search screen, saved on the device.
struct GuildSearchSettings {
  enum class SortKey { GuildLv, TotalCombatPower, MemberNum, CreateDate };

  static GuildSearchSettings Load();
  void Save() const;

  // Sorts the guilds. An unknown key keeps the server's order.
  void Sort(GuildList& guilds) const;

  SortKey sortKey = SortKey::GuildLv;
  bool isAscending = false;
  bool isFreeOnly = true;  // only guilds that anybody may join
  int playStyle = 0, recruitmentTarget = 0;
};

// Removes the player's own guild, and from the recommended guilds those that are shown on another tab.
GuildList ListedGuilds(Category category, GuildList guilds, uint64_t ownGuildId);

}  // namespace guild
