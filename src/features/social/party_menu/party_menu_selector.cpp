#include "features/social/party_menu/party_menu_selector.h"

#include "features/social/party/rules/party_properties.h"
#include "master/queries/contents.h"
#include "proto/enum_battle.pb.h"

namespace social {

using LumoParty::RoomVisibility;

void PartyMenuSelector::Created() {
  InformationDialogView::Created();
  const std::pair<const engine::Ref<engine::Button>&, RoomVisibility::Enum> buttons[] = {
      {createPrivateButton, RoomVisibility::Private},
      {createGuildButton, RoomVisibility::Guild},
      {createPublicButton, RoomVisibility::Public}};
  for (const auto& [button, visibility] : buttons) {
    subscriptions << button->ObserveClick().Subscribe([this, visibility](auto) { create.OnNext(visibility); });
  }

  // Parties of eight are for one content only.
  const auto for8 = master::ContentsMaster::FindInPeriodByType(proto::ContentsType::Gods2);
  maxPlayerGroup->Object().SetActive(for8 != nullptr);
  maxPlayerGroup->SelectByValue("4");
}

int32_t PartyMenuSelector::MaxPlayers() const {
  return maxPlayerGroup->SelectedValue() == "8" ? party::RoomProperty::MaxPlayer8 : party::RoomProperty::MaxPlayer4;
}

}  // namespace social
