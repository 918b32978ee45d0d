/*
 * Reads and changes chat history, partner lists and groups, with one request for each method.
 * Reading uses Get and changing uses Post. Requests about an existing group start from Group, so
 * the name of the id field is kept in one place.
 */
#include "net/api/chat_api.h"

namespace net {
namespace {

// Returned by value, so that callers can append further fields, as the invite and kick requests
// do.
ApiParameter Group(uint32_t groupId) { return {{"chat_group_id", groupId}}; }

}  // namespace

Call<proto::ChatMessageListResponse> ChatApi::GetMessagesAsync(std::string_view channel, std::span<const int32_t> types,
                                                               uint64_t oldestId) {
  return Get("/chat/messages", ApiParameter{{"channel", channel}, {"oldest_id", oldestId}}.AddEach("type", types))
      .With(RequestOption::ThrowOnError);
}

Call<proto::ChatFriendListResponse> ChatApi::GetFriendsAsync() { return Get("/chat/friends"); }

// Friend and direct chats have separate paths, and the player id doesn't tell which is meant. The
// caller must choose the matching method.
Call<proto::ChatFriendListResponse> ChatApi::DeleteFriendMessageAsync(uint64_t playerId) {
  return Post("/chat/friend/delete", {{"target_uid", playerId}});
}

Call<proto::ChatFriendListResponse> ChatApi::GetDirectsAsync() { return Get("/chat/directs"); }

Call<proto::ChatFriendListResponse> ChatApi::DeleteDirectMessageAsync(uint64_t playerId) {
  return Post("/chat/direct/delete", {{"target_uid", playerId}});
}

Call<proto::ChatGroupWithInviteResponse> ChatApi::GetGroupsAsync() { return Get("/chat/groups"); }

Call<proto::PlayerOtherList> ChatApi::GetGroupMembersAsync(uint32_t groupId) {
  return Get("/chat/group/members", Group(groupId));
}

Call<proto::PlayerOtherList> ChatApi::GetGroupInvitableFriendsAsync(uint32_t groupId) {
  return Get("/chat/group/invite/friends", Group(groupId));
}

// The group has no id yet, so this request can't start from Group.
Call<proto::ChatGroupCreateResultResponse> ChatApi::CreateGroupAsync(std::string_view name) {
  return Post("/chat/group/create", {{"name", name}});
}

Call<proto::Nocontent> ChatApi::DisBandGroupAsync(uint32_t groupId) {
  return Post("/chat/group/disband", Group(groupId));
}

// The field is target_uids here but target_uid in KickGroupAsync.
Call<proto::Nocontent> ChatApi::InviteGroupAsync(uint32_t groupId, std::span<const uint64_t> playerIds) {
  return Post("/chat/group/invite", Group(groupId).AddEach("target_uids", playerIds));
}

Call<proto::Nocontent> ChatApi::KickGroupAsync(uint32_t groupId, std::span<const uint64_t> playerIds) {
  return Post("/chat/group/kick", Group(groupId).AddEach("target_uid", playerIds));
}

// Joining returns players in the same type as GetGroupMembersAsync, while rejecting and leaving
// return no content.
Call<proto::PlayerOtherList> ChatApi::JoinGroupAsync(uint32_t groupId) {
  return Post("/chat/group/join", Group(groupId));
}

Call<proto::Nocontent> ChatApi::RejectGroupAsync(uint32_t groupId) {
  return Post("/chat/group/reject", Group(groupId));
}
Call<proto::Nocontent> ChatApi::LeaveGroupAsync(uint32_t groupId) { return Post("/chat/group/leave", Group(groupId)); }

}  // namespace net
