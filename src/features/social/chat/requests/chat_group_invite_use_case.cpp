#include "features/social/chat/requests/chat_group_invite_use_case.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "features/social/chat/rules/chat_post.h"
#include "net/api/chat_api.h"
#include "net/api/guild_api.h"
#include "proto/guild.pb.h"
#include "proto/nocontent.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"
#include "proto/user_data.pb.h"

namespace social {
namespace {

using engine::Task;
using Ids = std::vector<uint64_t>;

Ids IdsOf(const proto::PlayerOtherList& list) {
  Ids ids;
  for (const auto& other : list.others()) ids.push_back(other.player_id());
  return ids;
}

}  // namespace

Task<Ids> ChatGroupInviteUseCase::LoadIds(GroupChannelInviteCategory wanted) {
  if (wanted == GroupChannelInviteCategory::Friend) {
    const auto friends = co_await net::ChatApi::GetGroupInvitableFriendsAsync(target.id());
    co_return IdsOf(*friends);
  }
  Ids ids;
  if (!app::IsInGuild(app::StoredContext::Instance())) co_return ids;
  const uint64_t guildId = app::StoredContext::Instance().Get<proto::GuildInfo>()->guild_id();
  const auto guild = co_await net::GuildMemberApi::ListAsync(guildId);
  for (const auto& member : guild->members()) ids.push_back(member.player_summary().player_id());
  std::erase(ids, OwnPlayerId());
  co_return ids;
}

Task<Ids> ChatGroupInviteUseCase::LoadMemberIds(uint32_t groupId) {
  const auto members = co_await net::ChatApi::GetGroupMembersAsync(groupId);
  Ids ids = IdsOf(*members);
  std::erase(ids, OwnPlayerId());
  co_return ids;
}

Task<> ChatGroupInviteUseCase::OpenAsync(GroupChannelInviteCategory wanted) {
  std::vector<InviteCandidate> loaded;
  if (wanted == GroupChannelInviteCategory::Group) {
    const auto reply = co_await net::ChatApi::GetGroupsAsync();
    for (const auto& group : reply->groups()) loaded.push_back({.group = group});
  } else {
    const Ids ids = co_await LoadIds(wanted);
    const auto summaries = co_await master::DatabasePlayerSummary::GetAsync(ids);
    for (const auto& summary : summaries) {
      if (summary->player) loaded.push_back({.summary = summary});
    }
  }
  category = wanted;
  candidates = std::move(loaded);
  choices.clear();
}

ChatGroupInviteUseCase::Row ChatGroupInviteUseCase::FindGroup(uint32_t groupId) {
  return std::ranges::find_if(
      candidates, [groupId](const InviteCandidate& row) { return row.IsHeader() && row.GroupId() == groupId; });
}

Task<> ChatGroupInviteUseCase::ToggleGroupAsync(uint32_t groupId) {
  if (const Row header = FindGroup(groupId); header != candidates.end() && header->isOpen) {
    header->isOpen = false;
    std::erase_if(candidates, [groupId](const auto& row) { return !row.IsHeader() && row.GroupId() == groupId; });
    co_return;
  }
  const Ids ids = co_await LoadMemberIds(groupId);
  const auto summaries = co_await master::DatabasePlayerSummary::GetAsync(ids);
  const Row header = FindGroup(groupId);
  if (header == candidates.end() || header->isOpen) co_return;  // the list has changed while the members loaded

  std::vector<InviteCandidate> members;
  for (const auto& summary : summaries) {
    if (summary->player) members.push_back({.summary = summary, .group = header->group});
  }
  std::ranges::stable_partition(members, [owner = header->group->uid()](const InviteCandidate& member) {
    return member.summary->player->player_id() == owner;
  });
  for (const auto& member : members) ChoiceOf(groupId, member.summary->player->player_id());
  header->isOpen = true;
  header->hasMembers = !members.empty();
  candidates.insert(header + 1, members.begin(), members.end());
}

ChatGroupInviteUseCase::Choice& ChatGroupInviteUseCase::ChoiceOf(uint32_t groupId, uint64_t playerId) {
  const auto known = std::ranges::find_if(
      choices, [&](const Choice& each) { return each.groupId == groupId && each.playerId == playerId; });
  return known == choices.end() ? choices.emplace_back(groupId, playerId, false) : *known;
}

bool ChatGroupInviteUseCase::IsSelected(const InviteCandidate& candidate) const {
  bool isKnown = false;
  for (const Choice& each : choices) {
    const bool isMeant = candidate.IsHeader() || candidate.summary->player->player_id() == each.playerId;
    if (each.groupId != candidate.GroupId() || !isMeant) continue;
    if (!each.isSelected) return false;
    isKnown = true;
  }
  return isKnown;
}

void ChatGroupInviteUseCase::Select(const InviteCandidate& player, bool isSelected) {
  ChoiceOf(player.GroupId(), player.summary->player->player_id()).isSelected = isSelected;
}

Task<> ChatGroupInviteUseCase::ToggleMembersAsync(uint32_t groupId) {
  Ids ids;
  for (const auto& row : candidates) {
    if (!row.IsHeader() && row.GroupId() == groupId) ids.push_back(row.summary->player->player_id());
  }
  if (ids.empty()) ids = co_await LoadMemberIds(groupId);
  if (FindGroup(groupId) == candidates.end()) co_return;  // the list has changed while the members loaded
  const bool areAllSelected = std::ranges::all_of(ids, [&](uint64_t id) { return ChoiceOf(groupId, id).isSelected; });
  for (const uint64_t id : ids) ChoiceOf(groupId, id).isSelected = !areAllSelected;
}

Ids ChatGroupInviteUseCase::FindInvitePlayerIds() const {
  Ids ids;
  for (const Choice& each : choices) {
    if (each.isSelected && std::ranges::count(ids, each.playerId) == 0) ids.push_back(each.playerId);
  }
  return ids;
}

Task<> ChatGroupInviteUseCase::InviteAsync() {
  const Ids ids = FindInvitePlayerIds();
  if (!ids.empty()) co_await net::ChatApi::InviteGroupAsync(target.id(), ids);
}

}  // namespace social
