#pragma once

#include "scene/navigation/transition.h"

namespace scene {

// "friend"
struct FriendArgs : SceneArg {
  enum class Category { Friend, ApprovalPending, Applying, Recommended, Search, Remove, BlockList, None };
  struct Restore {
    Category category = Category::Friend;
    uint64_t playerId = 0;  // whose profile led to their guild
  };
  Restore restoreData;
  std::shared_ptr<void> lists;  // the screen's own, for the way back
};

// "ranking"
struct RankingArgs : SceneArg {
  uint32_t rankingId = 0;  // 0: the screen chooses
  std::string bgmCueName;  // empty: the default music
};

// "guild_members"
struct GuildMembersArgs : SceneArg {
  enum class DispMode { Joined, NotJoined };
  uint64_t guildId = 0;
  DispMode dispMode = DispMode::Joined;
};

}  // namespace scene
