// What the guild screens are told. They note in it what they want to find again when the player comes back.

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
  uint32_t beforePower = 0;          // combat power without the guild; 0: there is nothing to compare
  bool isOpenSettingDialog = false;  // once
};

// "guild_notjoined_top"
struct GuildNotJoinedTopArgs : scene::SceneArg {
  explicit GuildNotJoinedTopArgs(uint64_t guildId = 0) : guildId(guildId) {}
  uint64_t guildId;
};

// "guild_management_office"
struct GuildManagementOfficeArgs : scene::SceneArg {
  uint32_t beforePower = 0;  // with the guild that the player has left
};

// "guild_search"
struct GuildSearchArgs : scene::SceneArg {
  enum class Category { Recommended, Search, Invitation, Request, None };  // in the order of the tabs

  std::map<Category, std::vector<proto::GuildForList>> lists;
  std::map<Category, glm::vec2> positions;
  std::string searchText;  // for which the last search was
  Category category = Category::None;
};

// For the scene "ranking": it begins with the guilds.
scene::SceneArgPtr GuildRankingArg();

}  // namespace guild
