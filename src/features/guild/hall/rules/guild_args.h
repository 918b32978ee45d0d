// The arguments of the guild's scenes. The scenes store in them what they need when the player comes back.

#pragma once

#include <glm/vec2.hpp>
#include <map>
#include <vector>

#include "proto/guild.pb.h"
#include "scene/navigation/transition.h"

namespace guild {

// "guild_joined_top"
struct GuildJoinedTopArgs : scene::SceneArg {
  bool isFromGuildBefore = false;    // the player has just founded or joined the guild
  uint32_t beforePower = 0;          // combat power before joining; 0: don't show a change
  bool isOpenSettingDialog = false;  // on the first visit only
};

// "guild_notjoined_top"
struct GuildNotJoinedTopArgs : scene::SceneArg {
  explicit GuildNotJoinedTopArgs(uint64_t guildId = 0) : guildId(guildId) {}
  uint64_t guildId;
};

// "guild_management_office"
struct GuildManagementOfficeArgs : scene::SceneArg {
  uint32_t beforePower = 0;  // combat power before leaving the guild
};

// "guild_search"
struct GuildSearchArgs : scene::SceneArg {
  enum class Category { Recommended, Search, Invitation, Request, None };  // in the order of the tabs

  std::map<Category, std::vector<proto::GuildForList>> lists;
  std::map<Category, glm::vec2> positions;
  std::string searchText;  // of the last search
  Category category = Category::None;
};

// The argument for the scene "ranking" that opens the ranking of guilds.
scene::SceneArgPtr GuildRankingArg();

}  // namespace guild
