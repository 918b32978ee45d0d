#include "features/social/party_menu/recruit/party_recruit.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/text_verifier.h"
#include "engine/task/waits.h"
#include "engine/text/blank.h"
#include "features/social/chat/requests/chat_submit_utility.h"
#include "features/social/party/connecting.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/party/rules/party_posts.h"
#include "features/social/party_menu/recruit/participation_condition_view.h"
#include "master/summaries/player_summaries.h"
#include "net/api/chat_api.h"
#include "net/api/friend_api.h"
#include "net/api/guild_api.h"
#include "net/auth/ban_status.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"
#include "proto/user_data.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace social {

using app::Term;
using engine::Task;

namespace {

zuzoderaz::ChatBody BodyOf(const std::string& message) {
  return ChatSubmitUtility::CreateRecruitChatBody(
      engine::IsBlank(message) ? ChatSubmitUtility::CreateRecruitMessageString() : message);
}

bool IsForbidden(const std::string& message) { return !app::TextVerifierWithNgWords::Instance().IsValidText(message); }

Task<> TellForbidden() { return ui::Inform(Term("Dialog/LabelNgWordNotificationBody")); }

}  // namespace

PartyRecruit::PartyRecruit(PartyWatch& watch, PartyRecruitView& view) : party(watch.party), view(view) {
  const auto& room = watch.room;
  subscriptions << room.power.Observe().AsUnit().Merge(room.jobLevel.Observe().AsUnit()).Subscribe([&](auto) {
    view.SetActiveCondition(room.power.Value() != 0 || room.jobLevel.Value() != 0);
  });
  subscriptions << watch.isAutoMatching.Subscribe([&view](bool isActive) { view.SetActiveAutoMatching(isActive); })
                << room.leaderPlayerId.Subscribe([this](auto) { this->view.UpdatePrivileges(party.IsLeader()); })
                << room.leaderPlayerId.Observe()
                       .AsUnit()
                       .Merge(room.visibility.Observe().AsUnit())
                       .Merge(room.approval.Observe().AsUnit())
                       .Merge(room.raidId.Observe().AsUnit())
                       .Subscribe([this](auto) { AllowPosts(); })
                << party.EventListener()
                       .ObservePlayerJoined()
                       .Merge(party.EventListener().ObservePlayerLeft())
                       .AsUnit()
                       .StartWith({})
                       .Subscribe([this](auto) { ShowMembers(); })
                << view.ObserveParticipationCondition().Subscribe([this](auto) { SetCondition(); });
  RunOn(view.ObserveInvitePlayers(), [this](const auto& invitation) {
    return IsForbidden(invitation.message) ? TellForbidden() : Connecting(Invite(invitation));
  });
  RunOn(view.ObservePostChat(),
        [this](const auto& post) { return IsForbidden(post.message) ? TellForbidden() : PostChat(post); });
  RunOn(view.ObserveRequestedGroupMembers(), [this](uint32_t groupId) { return LoadGroupMembers(groupId); });
}

void PartyRecruit::Load() {
  if (!hasFriends) Run(LoadFriends());
  if (!hasGuildMembers) Run(LoadGuildMembers());
  if (!hasGroups) Run(LoadGroups());
}

Task<> PartyRecruit::LoadFriends() {
  std::vector<MemberSummary> friends;
  for (const auto& each : co_await master::WithPlayerSummary(net::FriendApi::ListAsync(false))) {
    friends.push_back(each.summary);
    friendIds.insert(each.otherPlayer.player_id());
  }
  view.SetFriends(std::move(friends));
  hasFriends = true;
}

Task<> PartyRecruit::LoadGuildMembers() {
  const auto guild = app::StoredContext::Instance().Get<proto::GuildInfo>();
  if (!guild || guild->guild_id() == 0) co_return;
  const auto list = co_await net::GuildMemberApi::ListAsync(guild->guild_id());
  std::vector<uint64_t> ids;
  for (const auto& member : list->members()) {
    const uint64_t id = member.player_summary().player_id();
    if (id != party.LocalPlayer()->Id()) ids.push_back(id);
  }
  view.SetGuildMembers(co_await master::DatabasePlayerSummary::GetAsync(ids));
  hasGuildMembers = true;
}

Task<> PartyRecruit::LoadGroups() {
  const auto list = co_await net::ChatApi::GetGroupsAsync();
  std::vector<RecruitGroup> groups;
  for (const auto& group : list->groups())
    groups.push_back({.id = group.id(), .ownerId = group.uid(), .name = group.name()});
  view.SetGroups(std::move(groups));
  hasGroups = true;
}

Task<> PartyRecruit::LoadGroupMembers(uint32_t groupId) {
  std::vector<MemberSummary> members;
  for (const auto& each : co_await master::WithPlayerSummary(net::ChatApi::GetGroupMembersAsync(groupId))) {
    if (each.otherPlayer.player_id() != party.LocalPlayer()->Id()) members.push_back(each.summary);
  }
  view.OpenGroup(groupId, std::move(members));
}

Task<> PartyRecruit::Invite(PartyRecruitView::Invitation invitation) {
  view.DeselectPlayers();
  auto& messages = ui::GeneralMessage::Instance();
  if (party.CurrentRoom()->IsMax()) co_return messages.PostFront(Term("Party/PostedPersonFailed"));
  co_await party.KeepAfterRaid();
  const int invited = co_await party.InviteAsync(invitation.playerIds);
  const auto body = BodyOf(invitation.message);
  for (const uint64_t playerId : invitation.playerIds) {
    if (friendIds.contains(playerId)) co_await ChatSubmitUtility::SubmitFriendChat(playerId, body);
  }
  if (invited == 0) co_return messages.PostFront(Term("Party/PostedPersonNobody"));
  const bool areAll = invited == std::ssize(invitation.playerIds);
  messages.PostFront(Term(areAll ? "Party/PostedPerson" : "Party/PostedPersonPartly", invited));
}

Task<> PartyRecruit::PostChat(PartyRecruitView::Post post) {
  using Mode = PartyRecruitView::Mode;
  constexpr double kPauseSeconds = 5;
  view.SetPosting(true);
  const auto body = BodyOf(post.message);
  co_await party.KeepAfterRaid();
  auto& messages = ui::GeneralMessage::Instance();
  // If so, nothing is posted, and the player sees a message.
  const bool isBanned = net::BanStatus::Instance().ChatIsBanned();
  net::RelayError refusal;
  if (post.mode == Mode::Group) {
    int posted = 0;
    for (const uint32_t groupId : post.groupIds) {
      const auto error = co_await ChatSubmitUtility::SubmitGroupChat(groupId, body);
      if (error)
        refusal = error;
      else
        ++posted;
    }
    if (posted > 0 && !isBanned) messages.PostFront(Term("Party/PostedGroup", posted));
  } else {
    refusal = co_await (post.mode == Mode::Guild ? ChatSubmitUtility::SubmitGuildChat(body)
                                                 : ChatSubmitUtility::SubmitCurrentWorldChat(body));
    if (!refusal && !isBanned) messages.PostFront(Term("Party/Posted"));
  }
  if (refusal) net::RealtimeSystem::OpenErrorDialog(*refusal);
  co_await engine::Seconds(kPauseSeconds);
  view.SetPosting(false);
}

void PartyRecruit::ShowMembers() {
  if (!party.IsInRoom()) return;
  std::set<uint64_t> ids;
  for (const auto& player : party.CurrentRoom()->Players()) ids.insert(player->Id());
  view.SetPartyMembers(std::move(ids));
}

void PartyRecruit::AllowPosts() {
  if (!party.IsInRoom()) return;
  const auto room = party.CurrentRoom();
  const auto leader = room->FindPlayer(room->LeaderPlayerId());
  const bool isLeadersGuild = leader && leader->Property().GuildId() == party.LocalPlayer()->Property().GuildId();
  view.AllowPosts(party.IsLeader() || party::MayMemberPost(room->Property(), isLeadersGuild),
                  party.IsLeader() || party::MayMemberPost(room->Property(), false));
}

void PartyRecruit::SetCondition() {
  if (!party.IsLeader()) return;
  const auto& room = party.CurrentRoom()->Property();
  condition = ui::OpenChoice<ParticipationConditionView>(
      [current = RequiredStats{room.Power(), room.JobLevel()}](auto& dialog) { dialog.Setup(current); },
      [this](const RequiredStats& chosen) {
        if (!party.IsLeader()) return;  // another player may lead now
        party.CurrentRoom()->SetPower(static_cast<uint32_t>(chosen.power));
        party.CurrentRoom()->SetJobLevel(chosen.jobLevel);
        Run(party.UpdateRoomPropertyAsync());
        Run(party.KeepAfterRaid());
      });
}

}  // namespace social
