// The player's chat groups: creating, joining and leaving them, and their members.

#pragma once

#include <vector>

#include "engine/task/task.h"
#include "master/summaries/player_summaries.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

// The actions that the player may take on a group. The last two are modes of the dialog instead.
enum class ChatGroupState { Default, Invite, Owner, Member, InviteTargetPlayer, GroupSelect };

// The text of an alert with a title.
inline std::string Titled(const std::string& title, const std::string& text) { return title + "\n" + text; }

struct GroupChannel {
  zuzoderaz::ChatGroup group;
  bool isInvite = false;  // the player has been invited and can join or reject
  bool isUnread = false;
  int memberCount = 0;  // set once the members have loaded
};

struct ChatGroupMember {
  master::DatabasePlayerSummary::Summary summary;
  bool isOwner = false;
  bool mayBeKicked = false;  // the player may remove this member
};

// Indices refer to Channels(); invalid ones throw ArgumentOutOfRange. A refused request changes nothing.
class ChatGroupUseCase {
 public:
  static constexpr size_t GroupNameMaxLength = 6;
  static constexpr int GroupCreationLimit = 10;  // the most groups that a player can own
  static constexpr int GroupMemberLimit = 100;

  // Default shows all groups; InviteTargetPlayer shows only those that the player owns.
  explicit ChatGroupUseCase(ChatGroupState fixedState) : fixedState(fixedState) {}

  const std::vector<GroupChannel>& Channels() const { return channels; }
  const GroupChannel& GetGroupChannelAt(size_t index) const;
  ChatGroupState StateOf(size_t index) const;
  bool IsFull(size_t index) const { return GetGroupChannelAt(index).memberCount >= GroupMemberLimit; }

  engine::Task<> OpenAsync();  // loads the groups, invitations first
  // Removes groups that were disbanded or that the player was removed from. Returns false if there are none.
  engine::Task<bool> DropMissingAsync();
  // Returns the owner first.
  engine::Task<std::vector<ChatGroupMember>> LoadMembersAsync(size_t index);

  // Returns why no group with this name can be created; empty if it can.
  std::string CreationError(const std::string& name) const;
  engine::Task<> CreateGroupAsync(std::string name);  // adds the new group at the end
  engine::Task<> JoinAsync(size_t index);
  engine::Task<> KickAsync(size_t index, uint64_t playerId);

  // The three functions below remove the group from the list.
  engine::Task<> RejectAsync(size_t index);
  engine::Task<> LeaveAsync(size_t index);
  engine::Task<> DisbandAsync(size_t index);

 private:
  void Remove(uint32_t groupId);

  const ChatGroupState fixedState;
  std::vector<GroupChannel> channels;
};

}  // namespace social
