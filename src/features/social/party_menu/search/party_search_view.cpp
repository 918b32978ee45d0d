#include "features/social/party_menu/search/party_search_view.h"

#include "app/text/localized_format_string.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "features/social/lobby/rules/relief_point_util.h"

namespace social {

namespace {

std::string StageText(uint32_t stageId) {
  return stageId == 0 ? app::Term("Party/NoSpecific").ToString() : common::DungeonNameRepository::Get(stageId).longName;
}

}  // namespace

void PartyGroup::SetResult(const PartySearchResult& result) {
  id = result.id;
  partyName->SetText(result.name);
  dungeon->SetText(StageText(result.stageId));
  for (size_t i = 0; i < memberLabels.size(); ++i) {
    memberLabels[i]->Object().SetActive(static_cast<int>(i) < result.maxPlayers);
    i < result.members.size() ? memberLabels[i]->Set(result.members[i]) : memberLabels[i]->SetEmpty();
  }
  firstClearBonus->SetActive(result.isFirstClearBonus);
  firstClearPoints->SetText(app::Term("Party/FirstClearBonus", ReliefPointUtil::GetFirstClearPoint()));
  joinButton->Object().SetActive(!result.isApplying);
  joinButton->SetText(app::Term(result.needsApproval ? "Party/Apply" : "Party/Participation2"));
  cancelButton->Object().SetActive(result.isApplying);
}

rx::Observable<std::string> PartyGroup::ObserveJoin() const {
  return joinButton->ObserveClick().Select([this](auto) { return id; });
}

rx::Observable<std::string> PartyGroup::ObserveCancel() const {
  return cancelButton->ObserveClick().Select([this](auto) { return id; });
}

void PartySearchView::SetStage(uint32_t stageId) { searchButton->SetText(StageText(stageId)); }

void PartySearchView::SetGuildMemberOnly(bool isOn, bool isInGuild) {
  guildToggle->SetOn(isOn);
  guildToggle->SetInteractable(isInGuild);
}

void PartySearchView::SetResults(std::vector<PartySearchResult> results) {
  searchResults = std::move(results);
  const bool hasTwoLines = !searchResults.empty() && searchResults.front().maxPlayers > 4;
  resultView->SetCellSize({0, hasTwoLines ? twoLineCellHeight.Get() : oneLineCellHeight.Get()});
  ShowResults(true);
}

void PartySearchView::SetApplying(const std::string& roomId, bool isApplying) {
  const auto result = std::ranges::find(searchResults, roomId, &PartySearchResult::id);
  if (result == searchResults.end()) return;
  result->isApplying = isApplying;
  ShowResults(false);
}

void PartySearchView::ShowResults(bool areNew) {
  if (!controller) controller.emplace(*resultView);
  rows.Clear();
  const auto listen = [this](PartyGroup& row, const auto&) {
    rows << row.ObserveJoin().Subscribe([this](const auto& id) { join.OnNext(id); })
         << row.ObserveCancel().Subscribe([this](const auto& id) { cancel.OnNext(id); });
  };
  controller->SetList(searchResults, &PartyGroup::SetResult, listen, areNew);
}

}  // namespace social
