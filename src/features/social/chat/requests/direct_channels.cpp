#include "features/social/chat/requests/direct_channels.h"

#include <algorithm>

#include "net/api/chat_api.h"
#include "proto/social.pb.h"

namespace social {
engine::Task<DirectChannels::List> DirectChannels::LoadAsync(DirectChannelCategory category) {
  const bool isFriends = category == DirectChannelCategory::Friend;
  const auto reply = co_await (isFriends ? net::ChatApi::GetFriendsAsync() : net::ChatApi::GetDirectsAsync());
  co_return Read(*reply);
}

engine::Task<DirectChannels::List> DirectChannels::RemoveAsync(DirectChannelCategory category, uint64_t playerId) {
  const bool isFriends = category == DirectChannelCategory::Friend;
  const auto reply = co_await (isFriends ? net::ChatApi::DeleteFriendMessageAsync(playerId)
                                         : net::ChatApi::DeleteDirectMessageAsync(playerId));
  co_return Read(*reply);
}

DirectChannels::List DirectChannels::Read(const proto::ChatFriendListResponse& reply) {
  List channels;
  for (const auto& player : reply.players()) {
    const uint64_t id = player.player_id();
    const auto isSet = [id](const auto& flags) { return flags.contains(id) && flags.at(id); };
    channels.push_back({id, isSet(reply.unreads()), isSet(reply.messages())});
  }
  std::ranges::stable_partition(channels, &DirectChannel::isUnread);
  return channels;
}

}  // namespace social
