// A player's profile: name, guild, favourites and deck, with buttons for the actions.

#pragma once

#include "features/character/decks/views/deck_icons.h"
#include "features/common/icons/players/player_info_views.h"
#include "features/social/titles/player_title_views.h"
#include "puser/player.pb.h"
#include "ui/controls/text_button.h"
#include "ui/dialogs/open_closable.h"

namespace proto {
class PlayerDetail;
}

namespace social {

// The view takes this type by reference only, so a declaration is enough here.
class SocialStatus;

// A favourite character. The first one represents the player in chats and lists, and has a mark.
class FavoriteEquipmentIconView : public common::EquipmentSetIconView {
 public:
  // SetFavorites calls this for each slot and passes true for one at most, so the mark moves when
  // the first filled slot changes.
  void SetActiveChatIcon(bool isActive) { chatIcon->SetActive(isActive); }

 private:
  engine::Ref<engine::SceneObject> chatIcon{this, "chatIcon"};
};

// Shows the data and reports clicks, but decides nothing about them: whoever opens the dialog
// subscribes to the streams and calls the setters again when something changes. Show sets up the
// whole dialog, while SetNames, SetFavorites and SetSocialStatus each redraw one part and leave
// the rest as it was.
class PlayerProfileDialogView : public ui::InformationDialogView {
 public:
  // DummyPlayer is for the arena's made-up opponents, who have no actions.
  enum class Mode { Player, OtherPlayer, DummyPlayer };

  // The function find has to return a piece for every id, an empty one if there is none, because
  // the pointers it returns are dereferenced without a null check.
  void Show(const proto::PlayerDetail& detail, const character::FindEquipment& find, Mode mode);
  // Needs only the Player record, so an edited name or comment can be shown without a new
  // PlayerDetail. The title isn't updated here.
  void SetNames(const puser::Player& player);  // shows the comment, too
  // Redraws the icons and the mark only. Whether the icons accept taps stays as the mode in Show
  // decided.
  void SetFavorites(const puser::Player& player, const character::FindEquipment& find);
  // Changes captions and whether buttons can be pressed. Whether socialRoot is active depends on
  // the mode given to Show.
  void SetSocialStatus(const SocialStatus& status);
  // Lets outside code end the dialog; the result carries no value.
  void Close() { SendResult(); }

  // The functions from here on hand out streams of the buttons. A click has no effect until
  // somebody subscribes.
  rx::Observable<rx::Unit> ObserveProfileEditClicked() const { return profileEditButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveFavoriteEditClicked() const;  // also emits for a tap on a favourite
  rx::Observable<rx::Unit> ObserveGuildClicked() const { return guildButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveDeckDetailClicked() const { return deckDetailButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveAchievementClicked() const { return achievementButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObservePowerAssessmentClicked() const { return powerAssessmentButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveFriendClicked() const { return friendButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveBlockClicked() const { return blockButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveRorizClicked() const { return rorizButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveChatClicked() const { return chatButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObservePartyInviteClicked() const { return partyInviteButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveGuildInviteClicked() const { return guildInviteButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveGroupInviteClicked() const { return groupInviteButton->ObserveClick(); }

 private:
  void ShowGuild(const proto::PlayerDetail& detail);
  void ShowDeck(const proto::PlayerDetail& detail, const character::FindEquipment& find);

  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<PlayerTitleDefinitionView> playerTitle{this, "playerTitle"};
  engine::Ref<engine::Text> commentText{this, "commentText"}, jobLevelText{this, "jobLevelText"};
  engine::Ref<engine::Image> jobIconImage{this, "jobIconImage"};
  engine::Ref<common::CPView> power{this, "power"};
  engine::Ref<engine::SceneObject> beginnerMark{this, "beginnerMark"};
  // The count must equal FavoriteEquipment::Slots, because SetFavorites uses the slot number as
  // the index in this list.
  engine::RefList<FavoriteEquipmentIconView> favorites{this, "favorites", 3};
  engine::Ref<engine::Button> favoriteEquipmentEditButton{this, "favoriteEquipmentEditButton"};
  // Sized by the same constant as the deck icons of the character feature, whose ShowDeckIcons
  // fills this list.
  engine::RefList<common::EquipmentSetIconView> deck{this, "deck", static_cast<int>(character::kDeckIcons)};
  engine::Ref<common::GuildInfoView> guild{this, "guild"};
  engine::Ref<engine::Button> guildButton{this, "guildButton"};
  // Exactly one of noGuild and guildButton is active after Show.
  engine::Ref<engine::SceneObject> noGuild{this, "noGuild"}, socialRoot{this, "socialRoot"};
  engine::Ref<engine::Button> profileEditButton{this, "profileEditButton"};
  engine::Ref<engine::Button> deckDetailButton{this, "deckDetailButton"}, achievementButton{this, "achievementButton"};
  engine::Ref<engine::Button> powerAssessmentButton{this, "powerAssessmentButton"};
  // These two are text buttons because their captions change with the social status.
  engine::Ref<ui::TextButton> friendButton{this, "friendButton"}, blockButton{this, "blockButton"};
  engine::Ref<engine::Button> rorizButton{this, "rorizButton"}, chatButton{this, "chatButton"};
  engine::Ref<engine::Button> partyInviteButton{this, "partyInviteButton"};
  engine::Ref<engine::Button> guildInviteButton{this, "guildInviteButton"};
  engine::Ref<engine::Button> groupInviteButton{this, "groupInviteButton"};
};

}  // namespace social
