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

// Groups are named by their ids, as the list may change while the player answers a question. Those that aren't listed
// throw ArgumentError. A refused request changes nothing.
class ChatGroupUseCase {
 public:
  static constexpr size_t GroupNameMaxLength = 6;
  static constexpr int GroupCreationLimit = 10;  // the most groups that a player can own
  static constexpr int GroupMemberLimit = 100;

  // Default shows all groups; InviteTargetPlayer shows only those that the player owns.
  explicit ChatGroupUseCase(ChatGroupState fixedState) : fixedState(fixedState) {}

  const std::vector<GroupChannel>& Channels() const { return channels; }
  const GroupChannel& Find(uint32_t groupId) const;
  ChatGroupState StateOf(uint32_t groupId) const;
  bool IsFull(uint32_t groupId) const { return Find(groupId).memberCount >= GroupMemberLimit; }

  engine::Task<> OpenAsync();  // loads the groups, invitations first
  // Removes groups that were disbanded or that the player was removed from. Returns false if there are none.
  engine::Task<bool> DropMissingAsync();
  // Returns the owner first.
  engine::Task<std::vector<ChatGroupMember>> LoadMembersAsync(uint32_t groupId);

  // Returns why no group with this name can be created; empty if it can.
  std::string CreationError(const std::string& name) const;
  engine::Task<> CreateGroupAsync(std::string name);  // adds the new group at the end
  engine::Task<> JoinAsync(uint32_t groupId);
  engine::Task<> KickAsync(uint32_t groupId, uint64_t playerId);

  // The three functions below remove the group from the list.
  engine::Task<> RejectAsync(uint32_t groupId);
  engine::Task<> LeaveAsync(uint32_t groupId);
  engine::Task<> DisbandAsync(uint32_t groupId);

 private:
  void Remove(uint32_t groupId);

  const ChatGroupState fixedState;
  std::vector<GroupChannel> channels;
};

}  // namespace social
