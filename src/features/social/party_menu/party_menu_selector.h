// The menu for a player without a party: search for one, or create one with a chosen visibility.

#pragma once

#include "features/social/lobby/relief_point_dialog.h"
#include "streaming/party.pb.h"
#include "ui/controls/radio_button_group.h"
#include "ui/dialogs/open_closable.h"

namespace social {

class PartyMenuSelector : public ui::InformationDialogView {
 public:
  rx::Observable<rx::Unit> ObserveSearch() const { return searchButton->ObserveClick(); }
  rx::Observable<LumoParty::RoomVisibility::Enum> ObserveCreate() const { return create; }
  int32_t MaxPlayers() const;

 private:
  void Created() override;

  engine::Ref<engine::Button> searchButton{this, "searchButton"}, createPrivateButton{this, "createPrivateButton"};
  engine::Ref<engine::Button> createGuildButton{this, "createGuildButton"};
  engine::Ref<engine::Button> createPublicButton{this, "createPublicButton"};
  engine::Ref<ReliefPointButton> reliefPointButton{this, "reliefPointButton"};
  engine::Ref<ui::RadioButtonGroup> maxPlayerGroup{this, "maxPlayerGroup"};
  rx::Subject<LumoParty::RoomVisibility::Enum> create;
};

}  // namespace social
