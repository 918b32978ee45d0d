// Chat groups. Invited bots join at once.

#include "world/handlers/social/chat_groups.h"

#include "app/text/text_verifier.h"
#include "net/chat/chat_category.h"
#include "proto/common.pb.h"
#include "proto/nocontent.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"
#include "streaming/notify.pb.h"
#include "world/chat/chat_log.h"
#include "world/database.h"
#include "world/people.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

using Member = zuzoderaz::ChatGroupMember;

constexpr int kMostMembers = 100;
constexpr int kMostOwned = 10;
constexpr size_t kLongestName = 6;

auto& Groups(Request& request) { return *request.Shared<zuzoderaz::ChatGroupList>().mutable_list(); }
auto& Members(Request& request) { return *request.Shared<zuzoderaz::ChatGroupMemberList>().mutable_list(); }

zuzoderaz::ChatGroup& Group(Request& request) {
  const auto found = std::ranges::find(Groups(request), request.Number("chat_group_id"), &zuzoderaz::ChatGroup::id);
  Require(found != Groups(request).end(), "there is no such group");
  return *found;
}

zuzoderaz::ChatGroup& OwnGroup(Request& request) {
  auto& group = Group(request);
  Require(group.uid() == request.PlayerId(), "the group belongs to somebody else");
  return group;
}

Member* FindMember(Request& request, uint32_t groupId, uint64_t playerId) {
  const auto found = std::ranges::find_if(Members(request), [&](const Member& member) {
    return member.chat_group_id() == groupId && member.uid() == playerId;
  });
  return found == Members(request).end() ? nullptr : &*found;
}

Member& OwnPlace(Request& request) {
  Member* const place = FindMember(request, Group(request).id(), request.PlayerId());
  Require(place != nullptr, "the player is not in the group");
  return *place;
}

template <class Condition>
void RemoveMembers(Request& request, Condition condition) {
  auto& all = Members(request);
  for (const Member& member : all) {
    if (condition(member) && request.World().database.FindPlayer(member.uid()))
      ForgetUnread(request.RecordsOf(member.uid()), net::GroupChannel(member.chat_group_id()));
  }
  all.erase(std::remove_if(all.begin(), all.end(), condition), all.end());
}

proto::ChatGroupWithInviteResponse ListGroups(Request& request) {
  proto::ChatGroupWithInviteResponse reply;
  const auto& unread = request.Private<zuzoderaz::Channel>().channels();
  for (const auto& group : Groups(request)) {
    const Member* const place = FindMember(request, group.id(), request.PlayerId());
    if (!place) continue;
    *reply.add_groups() = group;
    (*reply.mutable_invites())[group.id()] = place->is_invite() != 0;
    (*reply.mutable_unreads())[group.id()] = std::ranges::count(unread, "grp_" + std::to_string(group.id())) > 0;
  }
  return reply;
}

proto::PlayerOtherList ListMembers(Request& request) {
  OwnPlace(request);
  proto::PlayerOtherList reply;
  for (const Member& member : Members(request)) {
    if (member.chat_group_id() == Group(request).id() && !member.is_invite())
      reply.add_others()->set_player_id(member.uid());
  }
  return reply;
}

proto::PlayerOtherList ListInvitableFriends(Request& request) {
  const auto group = OwnGroup(request).id();
  proto::PlayerOtherList reply;
  for (const auto& other : request.Private<proto::PlayerOtherList>().others()) {
    if (other.is_friend() && !FindMember(request, group, other.player_id()))
      reply.add_others()->set_player_id(other.player_id());
  }
  return reply;
}

proto::ChatGroupCreateResultResponse CreateGroup(Request& request) {
  const auto name = request.Text("name", kLongestName);
  Require(!name.empty() && app::TextVerifierWithCanNotUse::IsValidName(name), "'name' can't be a name");
  auto& groups = Groups(request);
  Require(std::ranges::count(groups, request.PlayerId(), &zuzoderaz::ChatGroup::uid) < kMostOwned,
          "the player has too many groups");
  uint32_t id = 0;
  for (const auto& group : groups) id = std::max(id, group.id());
  auto& added = *groups.Add();
  added.set_id(id + 1);
  added.set_uid(request.PlayerId());
  added.set_name(name);
  Member& owner = *Members(request).Add();
  owner.set_chat_group_id(added.id());
  owner.set_uid(request.PlayerId());
  proto::ChatGroupCreateResultResponse reply;
  *reply.mutable_group() = added;
  return reply;
}

void Invite(Request& request) {
  const auto group = OwnGroup(request).id();
  for (const uint64_t id : request.Ids("target_uids")) {
    if (!request.World().database.FindPlayer(id)) continue;  // deleted since the client listed them
    const bool hasBlocked = request.DataOf(id).block().list().contains(request.PlayerId());
    if (hasBlocked || FindMember(request, group, id)) continue;
    Require(std::ranges::count(Members(request), group, &Member::chat_group_id) < kMostMembers, "the group is full");
    Member& invited = *Members(request).Add();
    invited.set_chat_group_id(group);
    invited.set_uid(id);
    invited.set_is_invite(!IsBot(request, id));
    LumoNotify::NotifyEvent event;
    auto& invitation = *event.mutable_invitegroup();
    invitation.set_roomid(std::to_string(group));
    invitation.set_roomname(OwnGroup(request).name());
    invitation.set_invitedby(std::to_string(request.PlayerId()));
    request.Notify(id, event);
  }
}

void Kick(Request& request) {
  const auto group = OwnGroup(request).id();
  const auto ids = request.Ids("target_uid");
  Require(std::ranges::count(ids, request.PlayerId()) == 0, "owners disband their group instead");
  RemoveMembers(request, [&](const Member& member) {
    return member.chat_group_id() == group && std::ranges::count(ids, member.uid()) > 0;
  });
}

proto::PlayerOtherList Join(Request& request) {
  Member& place = OwnPlace(request);
  Require(place.is_invite(), "the player is in the group already");
  place.set_is_invite(0);
  proto::PlayerOtherList reply;
  reply.add_others()->set_player_id(request.PlayerId());
  return reply;
}

void Leave(Request& request) {
  const Member place = OwnPlace(request);
  Require(Group(request).uid() != request.PlayerId(), "owners disband their group instead");
  RemoveMembers(request, [&](const Member& member) {
    return member.chat_group_id() == place.chat_group_id() && member.uid() == place.uid();
  });
}

// Deletes the posts, too, because the next group may get the same number.
void EndGroup(Request& request, uint32_t id) {
  const std::string channel = net::GroupChannel(id);
  const auto forget = [](auto& list, auto isTheirs) {
    list.erase(std::remove_if(list.begin(), list.end(), isTheirs), list.end());
  };
  forget(*request.Shared<proto::ChatMessageListResponse>().mutable_messages(),
         [&](const auto& post) { return post.message().channel() == channel; });
  forget(*request.Shared<proto::ChatActivityRequest>().mutable_list(),
         [&](const auto& lines) { return lines.channel() == channel; });
  RemoveMembers(request, [id](const Member& member) { return member.chat_group_id() == id; });
  Groups(request).erase(std::ranges::find(Groups(request), id, &zuzoderaz::ChatGroup::id));
}

void Disband(Request& request) { EndGroup(request, OwnGroup(request).id()); }

const Routes chatGroupRoutes = {{"/chat/groups", ListGroups},
                                {"/chat/group/members", ListMembers},
                                {"/chat/group/invite/friends", ListInvitableFriends},
                                {"/chat/group/create", CreateGroup},
                                {"/chat/group/invite", Invite},
                                {"/chat/group/kick", Kick},
                                {"/chat/group/join", Join},
                                {"/chat/group/reject", Leave},
                                {"/chat/group/leave", Leave},
                                {"/chat/group/disband", Disband}};

}  // namespace

void LeaveChats(Request& request, uint64_t playerId) {
  for (const uint64_t id : People(request))
    if (id != playerId && !IsBot(request, id)) ForgetUnread(request.RecordsOf(id), net::DirectChannel(id, playerId));
  RemoveMembers(request, [playerId](const Member& member) { return member.uid() == playerId; });
  const auto before = Groups(request);
  for (const auto& group : before) {
    if (group.uid() != playerId) continue;
    const auto heir = std::ranges::find_if(Members(request), [&](const Member& member) {
      return member.chat_group_id() == group.id() && !member.is_invite() && !IsBot(request, member.uid());
    });
    if (heir == Members(request).end())
      EndGroup(request, group.id());
    else
      std::ranges::find(Groups(request), group.id(), &zuzoderaz::ChatGroup::id)->set_uid(heir->uid());
  }
}

void ForgetSeasonedPlayersChats(Request& request) {
  constexpr uint64_t kPlayer = Database::kFirstAccount;
  constexpr uint32_t kOwls = 1;
  auto& samples = *request.Shared<proto::ChatActivityRequest>().mutable_list();
  auto& posts = *request.Shared<proto::ChatMessageListResponse>().mutable_messages();
  const auto conversation = std::ranges::find_if(samples, [](const proto::ChatActivity& sample) {
    return net::FindChatCategory(sample.channel()) == net::ChatCategory::Direct;
  });
  if (conversation != samples.end()) {
    const auto isFromSample = [&](const proto::ChatPost& post) {
      return post.message().channel() == conversation->channel() &&
             std::ranges::any_of(conversation->message(), [&post](const zuzoderaz::ChatBody& line) {
               return line.uid() == post.message().uid() && line.message() == post.message().message();
             });
    };
    posts.erase(std::remove_if(posts.begin(), posts.end(), isFromSample), posts.end());
    samples.erase(conversation);
  }

  const bool hasWrittenToOwls = std::ranges::any_of(posts, [](const proto::ChatPost& post) {
    return post.message().uid() == kPlayer && post.message().channel() == net::GroupChannel(kOwls);
  });
  if (hasWrittenToOwls) return;
  RemoveMembers(request, [](const Member& place) { return place.chat_group_id() == kOwls && place.uid() == kPlayer; });
}

}  // namespace world
