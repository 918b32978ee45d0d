#include "features/social/party_menu/matching/auto_matching_view.h"

#include "engine/text/format.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "features/social/party/rules/auto_matching.h"

namespace social {

void MatchingQuest::SetStage(const MatchingStage& value) {
  shown = value;
  const auto& names = common::DungeonNameRepository::Get(value.stageId);
  area->SetText(names.contentsName);
  stage->SetText(names.areaName);
  difficulty->SetText(names.Difficulty());
  cancel->Object().SetActive(value.canCancel);
  Update();
}

void MatchingQuest::Update() {
  time->SetText(engine::Format("{0:hh\\ \\:\\ mm\\ \\:\\ ss}", party::AutoMatching::ElapsedTime(shown.startAt)));
}

rx::Observable<uint32_t> MatchingQuest::ObserveCancel() const {
  return cancel->ObserveClick().Select([this](auto) { return shown.stageId; });
}

void AutoMatchingView::SetStages(std::vector<MatchingStage> stages) {
  if (!controller) controller.emplace(*content);
  rows.Clear();
  hasStages = !stages.empty();
  controller->SetList(std::move(stages), &MatchingQuest::SetStage, [this](MatchingQuest& row, const auto&) {
    rows << row.ObserveCancel().Subscribe([this](uint32_t stageId) { cancel.OnNext(stageId); });
  });
}

void AutoMatchingView::UpdatePrivileges(bool isLeader, bool isMemberMax) {
  matchingButton->Object().SetActive(isLeader && !isMemberMax);
  allCancelButton->Object().SetActive(isLeader && hasStages);
}

}  // namespace social
