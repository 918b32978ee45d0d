#pragma once

#include "scene/navigation/transition.h"

namespace scene {

// For "friend".
struct FriendArgs : SceneArg {
  enum class Category { Friend, ApprovalPending, Applying, Recommended, Search, Remove, BlockList, None };
  struct Restore {
    Category category = Category::Friend;
    uint64_t playerId = 0;  // the player whose profile opened their guild
  };
  Restore restoreData;
  std::shared_ptr<void> lists;  // set by the screen to restore its state
};

// For "ranking".
struct RankingArgs : SceneArg {
  uint32_t rankingId = 0;  // 0 lets the screen choose
  std::string bgmCueName;  // empty for the default music
};

// For "guild_members".
struct GuildMembersArgs : SceneArg {
  enum class DispMode { Joined, NotJoined };
  uint64_t guildId = 0;
  DispMode dispMode = DispMode::Joined;
};

}  // namespace scene
