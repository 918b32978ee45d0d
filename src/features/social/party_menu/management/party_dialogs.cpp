#include "features/social/party_menu/management/party_dialogs.h"

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "streaming/party.pb.h"

namespace social {

std::string VisibilityName(int visibility) {
  using LumoParty::RoomVisibility;
  if (visibility == RoomVisibility::Public) return app::Term("Party/PublicSettingAllOpen");
  if (visibility == RoomVisibility::Guild) return app::Term("Party/PublicSettingGuildOpen");
  return app::Term("Party/PublicSettingNotOpen");
}

void VisibilitySettingView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) {
    SendResult();
  }) << okButton->ObserveClick().Subscribe([this](auto) { SendResult(std::stoi(choices->SelectedValue())); });
}

void VisibilitySettingView::Setup(int visibility) {
  const std::string guildOnly = std::to_string(LumoParty::RoomVisibility::Guild);
  for (const auto choice : choices->Buttons())
    if (choice->Value() == guildOnly) choice->SetInteractable(app::IsInGuild(app::StoredContext::Instance()));
  choices->SelectByValue(std::to_string(visibility));
}

void LeaderChangeView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  for (const auto member : members) {
    subscriptions << member->ObserveAction().Subscribe([this](uint64_t playerId) { SendResult(playerId); });
  }
}

void LeaderChangeView::Setup(const std::vector<MemberSummary>& candidates) {
  using Action = PartyMemberLabel::Action;
  for (size_t i = 0; i < members.size(); ++i) {
    members[i]->Object().SetActive(i < candidates.size());
    if (i < candidates.size()) members[i]->Set(candidates[i], i == 0 ? Action::None : Action::Appoint);
  }
}

}  // namespace social
