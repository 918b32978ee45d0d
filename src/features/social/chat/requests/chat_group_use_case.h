// The player's chat groups: founding, joining and leaving them, and who is in them.

#pragma once

#include <vector>

#include "engine/task/task.h"
#include "master/summaries/player_summaries.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

// What the player may do with a group. The last two are ways to use the list instead.
enum class ChatGroupState { Default, Invite, Owner, Member, InviteTargetPlayer, GroupSelect };

// The text of an alert.
inline std::string Titled(const std::string& title, const std::string& text) { return title + "\n" + text; }

struct GroupChannel {
  zuzoderaz::ChatGroup group;
  bool isInvite = false;  // the player may still join or reject
  bool isUnread = false;
  int memberCount = 0;  // once they have been loaded
};

struct ChatGroupMember {
  master::DatabasePlayerSummary::Summary summary;
  bool isOwner = false;
  bool mayBeKicked = false;  // by the player
};

// Indices are those of Channels(); one that isn't there is an ArgumentOutOfRange. A refused request changes nothing.
class ChatGroupUseCase {
 public:
  static constexpr size_t GroupNameMaxLength = 6;
  static constexpr int GroupCreationLimit = 10;  // that the player owns
  static constexpr int GroupMemberLimit = 100;

  // Default shows every group by what the player is there; InviteTargetPlayer only the player's own.
  explicit ChatGroupUseCase(ChatGroupState fixedState) : fixedState(fixedState) {}

  const std::vector<GroupChannel>& Channels() const { return channels; }
  const GroupChannel& GetGroupChannelAt(size_t index) const;
  ChatGroupState StateOf(size_t index) const;
  bool IsFull(size_t index) const { return GetGroupChannelAt(index).memberCount >= GroupMemberLimit; }

  engine::Task<> OpenAsync();  // invitations first
  // Those that were disbanded since, or that the player was removed from. False if there are none.
  engine::Task<bool> DropMissingAsync();
  // The owner first.
  engine::Task<std::vector<ChatGroupMember>> LoadMembersAsync(size_t index);

  // Why no group of that name can be founded; empty if it can.
  std::string CreationError(const std::string& name) const;
  engine::Task<> CreateGroupAsync(std::string name);  // it comes last
  engine::Task<> JoinAsync(size_t index);
  engine::Task<> KickAsync(size_t index, uint64_t playerId);

  // These take it from the list.
  engine::Task<> RejectAsync(size_t index);
  engine::Task<> LeaveAsync(size_t index);
  engine::Task<> DisbandAsync(size_t index);

 private:
  void Remove(uint32_t groupId);

  const ChatGroupState fixedState;
  std::vector<GroupChannel> channels;
};

}  // namespace social
