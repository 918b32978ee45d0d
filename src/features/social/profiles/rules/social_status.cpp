#include "features/social/profiles/rules/social_status.h"

#include "app/stored_data/player_queries.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "proto/player.pb.h"
#include "scene/navigation/scene_helper.h"

namespace social {

FriendState SocialStatus::GetFriendState() const {
  if (detail.is_friend()) return FriendState::Friend;
  if (detail.is_friend_approval()) return FriendState::Approval;
  return detail.is_friend_request() ? FriendState::Request : FriendState::None;
}

bool SocialStatus::IsBlocking() const { return detail.can_block() == 0; }

bool SocialStatus::CanGuildInvite() const {
  return app::IsInGuild(app::StoredContext::Instance()) && detail.can_guild_invite() && !IsBlocking();
}

bool SocialStatus::CanPartyInvite() const {
  if (IsBlocking() || scene::SceneHelper::IsInGame()) return false;
  const auto room = party::CurrentParty::Get().CurrentRoom();
  return !room || !room->FindPlayer(detail.player().id());
}

void SocialStatus::Update(const proto::PlayerDetail& latest) {
  detail.set_is_friend(latest.is_friend());
  detail.set_is_friend_request(latest.is_friend_request());
  detail.set_is_friend_approval(latest.is_friend_approval());
  detail.set_is_blocked(latest.is_blocked());
  detail.set_can_guild_invite(latest.can_guild_invite());
}

void SocialStatus::Block() {
  detail.set_can_block(0);
  detail.set_is_friend_request(0);
}

void SocialStatus::Unblock() { detail.set_can_block(1); }
void SocialStatus::FriendRequest() { detail.set_is_friend_request(1); }
void SocialStatus::FriendRequestRemove() { detail.set_is_friend_request(0); }

void SocialStatus::FriendApprove() {
  detail.set_is_friend_approval(0);
  detail.set_is_friend(1);
}

void SocialStatus::FriendInsulate() { detail.set_is_friend(0); }
void SocialStatus::GuildInvite() { detail.set_can_guild_invite(0); }

}  // namespace social
