// The chat data on the game server: history, partners and groups. Posts are sent through the relay server.

#pragma once

#include <span>

#include "net/call.h"

namespace proto {
// Declarations are enough to name the results. Code that reads the fields of a reply needs the
// generated header.
class ChatFriendListResponse;
class ChatGroupCreateResultResponse;
class ChatGroupWithInviteResponse;
class ChatMessageListResponse;
class Nocontent;
class PlayerOtherList;
}  // namespace proto

namespace net {

struct ChatApi {
  // Returns messages before `oldestId`. The caller receives failures.
  static Call<proto::ChatMessageListResponse> GetMessagesAsync(std::string_view channel, std::span<const int32_t> types,
                                                               uint64_t oldestId);

  // Friends and directs are two lists of the same type, so the compiler can't tell them apart.
  // Each has its own delete method, which returns that type again.
  static Call<proto::ChatFriendListResponse> GetFriendsAsync();
  static Call<proto::ChatFriendListResponse> DeleteFriendMessageAsync(uint64_t playerId);
  static Call<proto::ChatFriendListResponse> GetDirectsAsync();
  static Call<proto::ChatFriendListResponse> DeleteDirectMessageAsync(uint64_t playerId);

  // ---- Groups.
  static Call<proto::ChatGroupWithInviteResponse> GetGroupsAsync();
  static Call<proto::PlayerOtherList> GetGroupMembersAsync(uint32_t groupId);
  // Candidates for InviteGroupAsync, in the same type as the members.
  static Call<proto::PlayerOtherList> GetGroupInvitableFriendsAsync(uint32_t groupId);
  static Call<proto::ChatGroupCreateResultResponse> CreateGroupAsync(std::string_view name);
  static Call<proto::Nocontent> DisBandGroupAsync(uint32_t groupId);
  // The span doesn't own the ids. They must stay alive until the method has read them.
  static Call<proto::Nocontent> InviteGroupAsync(uint32_t groupId, std::span<const uint64_t> playerIds);
  static Call<proto::Nocontent> KickGroupAsync(uint32_t groupId, std::span<const uint64_t> playerIds);
  // Joining, rejecting and leaving name only the group, as they concern the sender.
  static Call<proto::PlayerOtherList> JoinGroupAsync(uint32_t groupId);
  static Call<proto::Nocontent> RejectGroupAsync(uint32_t groupId);
  static Call<proto::Nocontent> LeaveGroupAsync(uint32_t groupId);
};

}  // namespace net
