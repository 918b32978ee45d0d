#include "features/social/party_menu/party_menu_selector.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "features/social/party/rules/party_properties.h"
#include "features/social/party/rules/party_size.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"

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
  createGuildButton->SetInteractable(app::IsInGuild(app::StoredContext::Instance()));

  maxPlayerGroup->Object().SetActive(std::ranges::any_of(
      master::ContentsMaster::FindAllInPeriod(), [](const auto* open) { return party::IsForEight(open->type()); }));
  maxPlayerGroup->SelectByValue("4");
}

int32_t PartyMenuSelector::MaxPlayers() const {
  return maxPlayerGroup->SelectedValue() == "8" ? party::RoomProperty::MaxPlayer8 : party::RoomProperty::MaxPlayer4;
}

}  // namespace social
