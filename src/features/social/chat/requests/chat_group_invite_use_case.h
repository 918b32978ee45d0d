// Who can be invited into a chat group, and who is chosen. Other groups are rows that open to show their members.

#pragma once

#include <optional>
#include <vector>

#include "engine/task/task.h"
#include "master/summaries/player_summaries.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

enum class GroupChannelInviteCategory { Friend, Guild, Group };

struct InviteCandidate {
  master::DatabasePlayerSummary::Summary summary;  // null for the row of a group
  std::optional<zuzoderaz::ChatGroup> group;       // that a row belongs to; none for friends and guild members
  bool isOpen = false;                             // the group's members follow
  bool hasMembers = false;

  bool IsHeader() const { return !summary; }
  uint32_t GroupId() const { return group ? group->id() : 0; }
};

class ChatGroupInviteUseCase {
 public:
  explicit ChatGroupInviteUseCase(zuzoderaz::ChatGroup target) : target(std::move(target)) {}

  const zuzoderaz::ChatGroup& Target() const { return target; }
  GroupChannelInviteCategory Category() const { return category; }
  const std::vector<InviteCandidate>& Candidates() const { return candidates; }

  // Another list; nobody is chosen then.
  engine::Task<> OpenAsync(GroupChannelInviteCategory wanted);
  // Members stay chosen while their group is closed.
  engine::Task<> ToggleGroupAsync(uint32_t groupId);

  // A group is chosen while all its known members are.
  bool IsSelected(const InviteCandidate& candidate) const;
  void Select(const InviteCandidate& player, bool isSelected);
  // All members, or none if they all were.
  engine::Task<> ToggleMembersAsync(uint32_t groupId);
  // Each player once, in the order in which they became known.
  std::vector<uint64_t> FindInvitePlayerIds() const;

  engine::Task<> InviteAsync();

 private:
  struct Choice {
    uint32_t groupId;
    uint64_t playerId;
    bool isSelected;
  };
  using Row = std::vector<InviteCandidate>::iterator;

  Row FindGroup(uint32_t groupId);
  Choice& ChoiceOf(uint32_t groupId, uint64_t playerId);
  engine::Task<std::vector<uint64_t>> LoadIds(GroupChannelInviteCategory wanted);
  static engine::Task<std::vector<uint64_t>> LoadMemberIds(uint32_t groupId);

  const zuzoderaz::ChatGroup target;
  GroupChannelInviteCategory category = GroupChannelInviteCategory::Friend;
  std::vector<InviteCandidate> candidates;
  std::vector<Choice> choices;
};

}  // namespace social
