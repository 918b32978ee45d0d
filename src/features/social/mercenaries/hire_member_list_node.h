// A place for a mercenary. It shows the hired one and the remaining time, or a button that opens the search.

#pragma once

#include "features/common/icons/equipment_slot_views.h"
#include "features/common/icons/players/player_info_views.h"
#include "features/social/mercenaries/rules/mercenaries.h"

namespace social {

// Switches between two roots, one for a hire and one for an empty place. The clicks are only
// reported, since the node does not keep the hire; the scene matches them to it by the node's
// position.
class HireMemberListNode : public engine::Component {
 public:
  // Can be called again to replace the hire shown.
  void SetExist(const DispatchCorpsHireResult& hire);
  void SetInexist();

  rx::Observable<rx::Unit> ObserveProfileClicked() const { return nodeButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveFireClicked() const { return fireButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveSearchClicked() const { return searchButton->ObserveClick(); }

 private:
  // Starts the ticks once; they run for empty places as well.
  void Created() override;
  void UpdateRemainingTime(engine::DateTime now);

  engine::Ref<engine::SceneObject> existRoot{this, "existRoot"}, inexistRoot{this, "inexistRoot"};
  engine::Ref<engine::Button> nodeButton{this, "nodeButton"}, fireButton{this, "fireButton"},
      searchButton{this, "searchButton"};
  // One icon for each line of the deck, showing that line's front equipment.
  engine::RefList<common::EquipmentSetIconView> deckFrontIcons{this, "deckFrontIcons", character::DeckConstants::Lines};
  engine::Ref<engine::Text> playerName{this, "playerName"}, remainingTime{this, "remainingTime"};
  engine::Ref<engine::SceneObject> beginnerIcon{this, "beginnerIcon"};
  engine::Ref<common::JobMIconView> jobIcon{this, "jobIcon"};
  engine::Ref<common::CPView> combatPower{this, "combatPower"};
  // The end of the shown hire; empty exactly while no hire is shown.
  std::optional<engine::DateTime> expiredAt;
};

}  // namespace social
