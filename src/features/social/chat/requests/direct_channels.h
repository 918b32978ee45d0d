// Whom the player can write to: those with whom there is a conversation, or all friends.

#pragma once

#include <vector>

#include "engine/task/task.h"
#include "master/summaries/player_summaries.h"

namespace proto {
class ChatFriendListResponse;
}

namespace social {

enum class DirectChannelCategory { Direct, Friend };

struct DirectChannel {
  uint64_t playerId = 0;
  bool isUnread = false;
  bool hasMessage = false;
  master::DatabasePlayerSummary::Summary summary = {};  // while it is shown
};

struct DirectChannels {
  using List = std::vector<DirectChannel>;

  static engine::Task<List> LoadAsync(DirectChannelCategory category);
  // Deletes what was said, and gives the new list.
  static engine::Task<List> RemoveAsync(DirectChannelCategory category, uint64_t playerId);
  // The unread ones first.
  static List Read(const proto::ChatFriendListResponse& reply);
};

}  // namespace social
