// The players who can be invited into a chat group, and the selected ones. Other groups are rows that can show their
// members.

#pragma once

#include <optional>
#include <vector>

#include "engine/task/task.h"
#include "master/summaries/player_summaries.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

enum class GroupChannelInviteCategory { Friend, Guild, Group };

struct InviteCandidate {
  master::DatabasePlayerSummary::Summary summary;  // null in the row of a group
  std::optional<zuzoderaz::ChatGroup> group;       // the group of this row; none for friends and guild members
  bool isOpen = false;                             // the group's members are shown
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

  // Loads another list and clears the selection.
  engine::Task<> OpenAsync(GroupChannelInviteCategory wanted);
  // Members stay selected while their group is closed.
  engine::Task<> ToggleGroupAsync(uint32_t groupId);

  // A group is selected if all its loaded members are.
  bool IsSelected(const InviteCandidate& candidate) const;
  void Select(const InviteCandidate& player, bool isSelected);
  // Selects all members, or deselects them if all were selected.
  engine::Task<> ToggleMembersAsync(uint32_t groupId);
  // Returns each selected player once, in the order in which they were loaded.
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
