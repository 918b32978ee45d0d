// A member in the list of possible receivers, with the items received this week.

#pragma once

#include "engine/ui/button.h"
#include "features/common/icons/players/player_info_views.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/guild/warehouse/rules/present_choice.h"
#include "features/social/party_menu/members/party_member_label.h"

namespace guild {

// Reports taps but doesn't change its own mark. The dialog toggles the member in its PresentChoice
// and then sets the mark of each row, so a refused tap leaves the row as it was.
class GuildWarehouseWHRewardSelectNodeView : public engine::Component {
 public:
  void Set(const PresentReceiver& receiver);
  // Separate from Set(), so a new selection needs no refill of the row.
  void SetSelected(bool isSelected) const { selectedMark->SetActive(isSelected); }
  rx::Observable<rx::Unit> ObserveTap() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::SceneObject> selectedMark{this, "selectedMark"};
  engine::Ref<social::PartyMemberLabel> player{this, "player"};
  engine::Ref<common::GuildMemberIconView> memberIcon{this, "memberIcon"};
  engine::Ref<common::GuildContributeView> contribution{this, "contribution"};
  engine::Ref<engine::SceneObject> nothingReceived{this, "nothingReceived"};
  // Set() fills these from the front, so a fourth received item isn't shown.
  engine::RefList<common::BonusIconView> receivedItems{this, "receivedItems", 3};
};

}  // namespace guild
