#include "features/social/chat/requests/chat_group_use_case.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "app/text/text_verifier.h"
#include "engine/errors.h"
#include "engine/text/blank.h"
#include "engine/text/characters.h"
#include "features/social/chat/rules/chat_post.h"
#include "net/api/chat_api.h"
#include "proto/nocontent.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"

namespace social {
namespace {

using app::Term;
using engine::Task;

}  // namespace

const GroupChannel& ChatGroupUseCase::Find(uint32_t groupId) const {
  for (const GroupChannel& channel : channels)
    if (channel.group.id() == groupId) return channel;
  throw engine::ArgumentError(engine::Format("The player has no chat group {0}.", groupId), "groupId");
}

ChatGroupState ChatGroupUseCase::StateOf(uint32_t groupId) const {
  const GroupChannel& channel = Find(groupId);
  if (fixedState != ChatGroupState::Default) return fixedState;
  if (channel.group.uid() == OwnPlayerId()) return ChatGroupState::Owner;
  return channel.isInvite ? ChatGroupState::Invite : ChatGroupState::Member;
}

Task<> ChatGroupUseCase::OpenAsync() {
  const auto reply = co_await net::ChatApi::GetGroupsAsync();
  channels.clear();
  for (const auto& group : reply->groups()) {
    if (fixedState == ChatGroupState::InviteTargetPlayer && group.uid() != OwnPlayerId()) continue;
    const auto isSet = [id = group.id()](const auto& flags) { return flags.contains(id) && flags.at(id); };
    channels.push_back({group, isSet(reply->invites()), isSet(reply->unreads())});
  }
  std::ranges::sort(channels, {}, [](const auto& channel) { return std::pair(!channel.isInvite, channel.group.id()); });
}

Task<bool> ChatGroupUseCase::DropMissingAsync() {
  const auto reply = co_await net::ChatApi::GetGroupsAsync().InBackground();
  const auto isMissing = [&reply](const GroupChannel& channel) {
    return std::ranges::count(reply->groups(), channel.group.id(), &zuzoderaz::ChatGroup::id) == 0;
  };
  co_return std::erase_if(channels, isMissing) > 0;
}

Task<std::vector<ChatGroupMember>> ChatGroupUseCase::LoadMembersAsync(uint32_t groupId) {
  const auto group = Find(groupId).group;
  const auto reply = co_await net::ChatApi::GetGroupMembersAsync(group.id());
  std::vector<uint64_t> ids;
  for (const auto& other : reply->others()) ids.push_back(other.player_id());
  const auto summaries = co_await master::DatabasePlayerSummary::GetAsync(ids);

  std::vector<ChatGroupMember> members;
  for (const auto& summary : summaries) {
    if (!summary->player) continue;
    const bool isOwner = summary->player->player_id() == group.uid();
    members.push_back({summary, isOwner, !isOwner && group.uid() == OwnPlayerId()});
  }
  const auto owner = std::ranges::find_if(members, &ChatGroupMember::isOwner);
  if (owner != members.end()) std::iter_swap(members.begin(), owner);
  for (auto& channel : channels) {
    if (channel.group.id() == group.id()) channel.memberCount = int(members.size());
  }
  co_return members;
}

std::string ChatGroupUseCase::CreationError(const std::string& name) const {
  if (!app::TextVerifierWithNgWords::Instance().IsValidText(name)) return Term("Chat/ErrorInvalidGroupName");
  if (engine::IsBlank(name) || engine::CountCharacters(name) > GroupNameMaxLength)
    return Titled(Term("Chat/LabelGroupNameError"), Term("Chat/LabelGroupNameInfo"));
  if (!app::TextVerifierWithCanNotUse::IsValidName(name)) return Term("Dialog/ErrorCanNotUseCharacter");
  const auto isOwn = [own = OwnPlayerId()](const GroupChannel& channel) { return channel.group.uid() == own; };
  if (std::ranges::count_if(channels, isOwn) >= GroupCreationLimit)
    return Titled(Term("Chat/LabelGroupMax"), Term("Chat/LabelGroupMaxInfo"));
  return {};
}

Task<> ChatGroupUseCase::CreateGroupAsync(std::string name) {
  const auto reply = co_await net::ChatApi::CreateGroupAsync(name);
  channels.push_back({reply->group()});
}

Task<> ChatGroupUseCase::JoinAsync(uint32_t groupId) {
  co_await net::ChatApi::JoinGroupAsync(groupId);
  for (auto& channel : channels) {
    if (channel.group.id() == groupId) channel.isInvite = false;
  }
}

Task<> ChatGroupUseCase::KickAsync(uint32_t groupId, uint64_t playerId) {
  const std::array ids{playerId};
  co_await net::ChatApi::KickGroupAsync(groupId, ids);
}

Task<> ChatGroupUseCase::RejectAsync(uint32_t groupId) {
  co_await net::ChatApi::RejectGroupAsync(groupId);
  Remove(groupId);
}

Task<> ChatGroupUseCase::LeaveAsync(uint32_t groupId) {
  co_await net::ChatApi::LeaveGroupAsync(groupId);
  Remove(groupId);
}

Task<> ChatGroupUseCase::DisbandAsync(uint32_t groupId) {
  co_await net::ChatApi::DisBandGroupAsync(groupId);
  Remove(groupId);
}

void ChatGroupUseCase::Remove(uint32_t groupId) {
  std::erase_if(channels, [groupId](const auto& channel) { return channel.group.id() == groupId; });
}

}  // namespace social
