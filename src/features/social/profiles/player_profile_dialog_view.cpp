/*
 * Fills the profile dialog from one PlayerDetail. Show spreads the data over name, guild,
 * favourites and deck, and its mode decides which groups of buttons are active. Pieces of
 * equipment are looked up with the function that the caller passes in. The captions and limits of
 * the social buttons come separately, through SetSocialStatus, which Show does not call. Clicks
 * are only passed on as streams.
 */
#include "features/social/profiles/player_profile_dialog_view.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "features/social/lobby/rules/relief_point_util.h"
#include "features/social/profiles/requests/favorite_equipment.h"
#include "features/social/profiles/rules/social_status.h"
#include "net/api/guild_api.h"
#include "proto/player.pb.h"
#include "scene/navigation/scene_helper.h"
#include "schema/enumeration.h"

namespace social {
namespace {

// The caption names what a tap will do, not the state itself: an open request offers its
// cancellation. States without a case of their own get the caption for a new request.
std::string FriendButtonText(FriendState state) {
  switch (state) {
    case FriendState::Request:
      return app::Term("Friend/RequestCancellation");
    case FriendState::Approval:
      return app::Term("Friend/ApplicationApprove");
    case FriendState::Friend:
      return app::Term("Friend/FriendsReleased");
    default:
      return app::Term("Friend/FriendRequest");
  }
}

}  // namespace

void PlayerProfileDialogView::Show(const proto::PlayerDetail& detail, const character::FindEquipment& find, Mode mode) {
  const puser::Player& player = detail.player();
  playerTitle->SetPlayerTitle(player.title_id());
  SetNames(player);
  jobIconImage->SetSprite(assets::ResourceContext::Instance().JobIcon(detail.current_job().job_id()));
  jobLevelText->SetText(app::Term("Level", detail.current_job().level()));
  power->SetValue(detail.power());
  beginnerMark->SetActive(ReliefPointUtil::IsBeginner(detail));

  ShowGuild(detail);
  SetFavorites(player, find);
  ShowDeck(detail, find);
  // DummyPlayer matches neither this test nor the one for socialRoot, so it gets no edit buttons
  // and no social buttons.
  profileEditButton->Object().SetActive(mode == Mode::Player);
  favoriteEquipmentEditButton->Object().SetActive(mode == Mode::Player);
  // A tap on a favourite counts as an edit click, so the icons accept taps in the same mode in
  // which the edit buttons show.
  for (const auto& icon : favorites) icon->Icon().SetButtonEnabled(mode == Mode::Player);
  socialRoot->SetActive(mode == Mode::OtherPlayer);
}

void PlayerProfileDialogView::SetNames(const puser::Player& player) {
  nameText->SetText(player.nickname());
  commentText->SetText(player.comment());
}

void PlayerProfileDialogView::ShowGuild(const proto::PlayerDetail& detail) {
  const auto& summary = detail.guild_summary();
  // A guild id of 0 means no guild. Then the noGuild object takes the place of the button, and the
  // rest of the summary isn't read.
  const bool hasGuild = summary.guild_id() != 0;
  noGuild->SetActive(!hasGuild);
  guildButton->Object().SetActive(hasGuild);
  if (!hasGuild) return;
  guild->Setup(summary.name(), assets::GuildSymbolData::FromSummary(summary),
               schema::Known<net::GuildMemberType>(detail.guild_member().role()));
  guildButton->SetInteractable(!scene::SceneHelper::IsForcedTransitionRestricted());
}

void PlayerProfileDialogView::SetFavorites(const puser::Player& player, const character::FindEquipment& find) {
  const FavoriteEquipment equipment(player, find);
  for (int slot = 0; slot < FavoriteEquipment::Slots; ++slot) {
    FavoriteEquipmentIconView& icon = *favorites[static_cast<size_t>(slot)];
    icon.Object().SetActive(equipment.At(slot)->HasValue());
    icon.SetEquipment(*equipment.At(slot));
    // FirstSlot is -1 if all slots are empty, which matches no slot, so no icon gets the mark.
    // With only slots 1 and 2 filled, slot 1 gets it.
    icon.SetActiveChatIcon(slot == equipment.FirstSlot());
  }
}

rx::Observable<rx::Unit> PlayerProfileDialogView::ObserveFavoriteEditClicked() const {
  rx::Observable<rx::Unit> clicks = favoriteEquipmentEditButton->ObserveClick();
  // The merged stream doesn't tell which slot was tapped.
  for (const auto& icon : favorites) clicks = clicks.Merge(icon->ObserveClicked());
  return clicks;
}

void PlayerProfileDialogView::ShowDeck(const proto::PlayerDetail& detail, const character::FindEquipment& find) {
  // The deck message is copied into the shared pointer, so the MainDeck doesn't point into detail.
  const character::MainDeck main(std::make_shared<const puser::JobDeck>(detail.current_job_deck()), find);
  // Adds up all jobs, not just the current one: levels 30, 20 and 5 give 55.
  uint32_t totalJobLevel = 0;
  for (const puser::Job& job : detail.jobs()) totalJobLevel += job.level();
  character::ShowDeckIcons(deck, main, totalJobLevel);
}

void PlayerProfileDialogView::SetSocialStatus(const SocialStatus& status) {
  const FriendState state = status.GetFriendState();
  const bool isFree = !status.IsBlocking();
  friendButton->SetText(FriendButtonText(state));
  // A friend can still be removed while blocked; in the other states a block disables the button.
  friendButton->SetInteractable(isFree || state == FriendState::Friend);
  blockButton->SetText(isFree ? app::Term("Friend/Block") : app::Term("Friend/Unblock"));
  rorizButton->SetInteractable(isFree && !scene::SceneHelper::IsForcedTransitionRestricted());
  chatButton->SetInteractable(isFree);
  groupInviteButton->SetInteractable(isFree);
  // The two invitations below follow the rules in SocialStatus instead of isFree.
  guildInviteButton->SetInteractable(status.CanGuildInvite());
  partyInviteButton->SetInteractable(status.CanPartyInvite());
}

}  // namespace social
