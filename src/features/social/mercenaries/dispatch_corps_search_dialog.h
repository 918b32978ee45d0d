// The dialog for hiring a mercenary: the offered decks, the details of the selected one, and the number of hours.

#pragma once

#include "features/character/decks/views/deck_icons.h"
#include "features/character/decks/views/race_bonus_views.h"
#include "features/common/icons/players/player_info_views.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/social/mercenaries/requests/mercenary_search.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace social {

// One offered deck in the list. It only reports taps; the dialog finds out which result the view
// is showing.
class SearchMemberListNode : public engine::Component {
 public:
  // Sets everything the row shows, including the focus mark, so a view can be reused for another
  // result.
  void Set(const DispatchCorpsSearchResult& mercenary, bool isSelected);
  rx::Observable<rx::Unit> ObserveSelected() const { return button->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveProfileClicked() const { return thumbnailPlayerIcon->ObserveOnTapButton(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<common::ThumbnailPlayerIconView> thumbnailPlayerIcon{this, "thumbnailPlayerIcon"};
  engine::Ref<engine::Text> playerName{this, "playerName"}, hired{this, "hired"};
  engine::Ref<common::GuildInfoView> guildInfoView{this, "guildInfoView"};
  engine::Ref<common::CPView> combatPower{this, "combatPower"};
  engine::Ref<engine::SceneObject> focus{this, "focus"};
};

// Keeps the chosen deck, the offers and the list in step. Select is the one place that changes the
// choice, and Setup has to run before anything else, since it fills search, rows and offerTabs.
class DispatchCorpsSearchDialogView : public ui::InformationDialogView {
 public:
  // The dialog shares ownership of the search, so changes made here are seen by the caller too.
  static void Open(std::shared_ptr<DispatchCorpsSearch> search);

  ~DispatchCorpsSearchDialogView() override;

 private:
  void Setup(std::shared_ptr<DispatchCorpsSearch> value);
  void SetUpOffers();
  void ConnectButtons();
  // Draws the current results; pass true to return to the top, as after loading.
  void ShowList(bool scrollReset = false);
  // Null clears the choice, which hides the deck and disables hiring.
  void Select(SearchResultPtr mercenary);
  void ShowCost();
  // Shows either the reload button or the countdown, depending on the seconds left.
  void ShowReload(engine::DateTime now);
  void OpenDeck();
  // The slot is an index into mainDeck, which holds all lines one after another.
  void OpenEquipment(size_t slot);
  engine::Task<> List();
  engine::Task<> Reload();
  engine::Task<> Hire();

  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Button> reloadButton{this, "reloadButton"};
  engine::Ref<engine::SceneObject> countdownRoot{this, "countdownRoot"};
  engine::Ref<engine::Text> countdown{this, "countdown"};
  engine::Ref<engine::SceneObject> mainDeckRoot{this, "mainDeckRoot"}, chooseSomebody{this, "chooseSomebody"};
  engine::RefList<common::EquipmentSetIconView> mainDeck{this, "mainDeck", static_cast<int>(character::kDeckIcons)};
  engine::Ref<common::JobMIconView> jobIcon{this, "jobIcon"};
  engine::Ref<common::CPView> combatPower{this, "combatPower"};
  engine::Ref<character::SpecialEffectRaceBonusButtonView> specialEffectRaceBonusButton{this,
                                                                                        "specialEffectRaceBonusButton"};
  engine::Ref<engine::Button> deckDetailButton{this, "deckDetailButton"};
  engine::Ref<ui::TabButtonGroup> hireSettings{this, "hireSettings"};
  engine::Ref<engine::Text> hireCost{this, "hireCost"};
  engine::Ref<engine::Button> hireButton{this, "hireButton"};

  // Null until Setup.
  std::shared_ptr<DispatchCorpsSearch> search;
  std::optional<ui::ScrollListController<SearchMemberListNode, SearchResultPtr>> rows;
  rx::CompositeDisposable rowSubscriptions;  // disposed with the shown list
  // Carries the profile taps of all rows, so it outlives rowSubscriptions.
  rx::Subject<SearchResultPtr> profiles;
  // In the order of the tabs; the value of a tab is an index into it.
  std::vector<HireOffer> offers;
  std::optional<ui::GeneralTabGroup<size_t>> offerTabs;
  // Null while nothing is chosen. It shares ownership, so the deck remains valid after the search
  // drops it.
  SearchResultPtr selected;
  // Holds one dialog at a time: opening another disposes the one before.
  rx::SerialDisposable details;  // the open dialog about the deck or its equipment
};

}  // namespace social
