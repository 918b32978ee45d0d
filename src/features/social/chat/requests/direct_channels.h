// The players to whom the player can write: those with a conversation, or all friends.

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
  master::DatabasePlayerSummary::Summary summary = {};  // set while the row is shown
};

struct DirectChannels {
  using List = std::vector<DirectChannel>;

  static engine::Task<List> LoadAsync(DirectChannelCategory category);
  // Deletes a conversation and returns the new list.
  static engine::Task<List> RemoveAsync(DirectChannelCategory category, uint64_t playerId);
  // Unread conversations come first.
  static List Read(const proto::ChatFriendListResponse& reply);
};

}  // namespace social
