#include "features/social/party_menu/management/party_management_view.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/text/format.h"
#include "features/social/party_menu/management/party_dialogs.h"
#include "master/summaries/player_summaries.h"
#include "scene/navigation/scene_helper.h"

namespace social {

using app::Term;

void PartyManagementView::Created() {
  constexpr int kLongestInput = 20;  // longer than a name may be, so that the player sees why it is refused
  partyNameForm->SetMaxLength(kLongestInput);
  goLobbyButton->Object().SetActive(!scene::SceneHelper::IsInLobby());
  for (const auto member : members) {
    member->Object().SetActive(false);
    subscriptions << member->ObserveAction().Subscribe([this](uint64_t playerId) { kick.OnNext(playerId); });
  }
}

void PartyManagementView::Update() {
  applyLeaderHopeButton->SetInteractable(isLeaderWanted && app::AppDateTime::Now() >= nextApplyLeaderHopeDate);
}

void PartyManagementView::SetLeaderHope(bool isOn) {
  isLeaderWanted = isOn;
  leaderHopeButton->SetOn(isOn);
}

void PartyManagementView::SetVisibility(int visibility) {
  visibilitySettingButton->SetText(VisibilityName(visibility));
}

void PartyManagementView::SetPlayerNumber(int current, int max) {
  playerNumber->SetText(engine::Format("{0}/{1}", current, max));
}

void PartyManagementView::SetRequiredPower(uint32_t power) {
  requiredPower->SetText(power == 0 ? Term("Party/NoCondition").ToString() : app::ToCommaString(power));
}

void PartyManagementView::SetRequiredJobLevel(uint32_t level) {
  requiredJobLv->SetText(level == 0 ? Term("Party/NoCondition").ToString() : std::to_string(level));
}

void PartyManagementView::SetDropRate(float rate) {
  dropRateText->SetText(Term("Party/DropRate", engine::Format("{0:0.#}%", rate * 100)));
}

void PartyManagementView::LockLeaderHope(float seconds) {
  nextApplyLeaderHopeDate = app::AppDateTime::Now().AddSeconds(seconds);
}

void PartyManagementView::UpdateMembers(uint64_t localPlayerId, const std::vector<MemberSummary>& summaries) {
  using Action = PartyMemberLabel::Action;
  const bool isLeader = !summaries.empty() && summaries.front()->player->player_id() == localPlayerId;
  for (size_t i = 0; i < members.size(); ++i) {
    members[i]->Object().SetActive(i < summaries.size());
    if (i >= summaries.size()) continue;
    const bool isSelf = summaries[i]->player->player_id() == localPlayerId;
    members[i]->Set(summaries[i], isLeader && !isSelf ? Action::Exile : Action::None);
  }
}

void PartyManagementView::UpdatePrivileges(bool isLeader, bool isAutoMatching) {
  const bool isEditable = isLeader && !isAutoMatching;
  for (engine::Selectable* const control :
       std::initializer_list<engine::Selectable*>{&*leaderHopeButton, &*approvalButton, &*visibilitySettingButton})
    control->SetInteractable(isEditable);
  partyNameForm->SetEditable(isEditable);
  breakButton->Object().SetActive(isLeader);
  breakButton->SetInteractable(isEditable);
  applyLeaderHopeButton->Object().SetActive(!isLeader);
  changeLeaderButton->SetText(Term(isLeader ? "Party/LeadershipChange" : "Party/LeaveParty"));
  changeLeaderButton->SetInteractable(!isAutoMatching);
  for (const auto member : members) member->SetInteractable(!isAutoMatching);
}

}  // namespace social
