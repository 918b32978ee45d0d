/*
 * Keeps the buttons of an area's page in step with the selected stage. A new selection sets up the
 * start, skip and record buttons and replaces the watch that refreshes the repeat and party
 * buttons. Skipping and the records read the selection again at the click. When a party is created
 * or its menu opens, a stage for several players also passes on its id.
 */
#include "features/dungeons/menu/area_detail/dungeon_area_detail_view.h"

#include "app/context/dungeon_context.h"
#include "engine/rx/operators.h"
#include "features/dungeons/menu/equipment_usage_record_dialog.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/start/dungeon_purchases.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "net/api/equipment_api.h"

namespace dungeons {

void DungeonAreaDetailView::Created() {
  subscriptions << areaView->ObserveSelection().Subscribe([this](const StagePtr& stage) { ShowStage(stage); });
  RunOn(skipButtonView->OnClickObservable(), [this] { return Skip(); });
  RunOn(equipmentUsageRanking->ObserveClick(), [this] { return OpenEquipmentRecords(); });
  ShareStageWithParty();
}

rx::Observable<DungeonSkipResult> DungeonAreaDetailView::OnSkipedObservable() const {
  // A skip can come from the start button or from this view's own skip button; listeners get both
  // in one stream.
  return startButtonView->OnSkipedObservable().Merge(skipped);
}

void DungeonAreaDetailView::ShowStage(const StagePtr& stage) {
  // Hide the buttons for an area without stages: they would act on the stage shown before.
  footer->SetActive(stage != nullptr);
  // The watch has to end too, as its callback holds the old stage and would go on updating the
  // buttons for it.
  if (!stage) return repeatWatch.Clear();
  startButtonView->SetBattleStartCheck(stage->BattleStartCheck());
  skipButtonView->SetCondition(stage->SkipCheck());
  equipmentUsageRanking->Object().SetActive(stage->EquipmentRecordStageId().has_value());
  // Assigning replaces the watch of the stage before. The check is read inside the callback, so
  // each emission judges the conditions of that moment.
  repeatWatch = ObserveStartConditions().Subscribe([this, stage](auto) {
    const auto& check = stage->BattleStartCheck();
    aroundButtonView->SetDungeonStage(hasRepeats ? stage : nullptr);
    aroundButtonView->SetInteractable(check && check->IsFreePossible() && !DungeonParty::IsInRoom());
    // Where no party may enter, the button is only needed to leave one, or to stop the search for one.
    const bool isInParty = DungeonParty::IsInRoom() || DungeonParty::IsAutoMatching();
    // For a stage without parties the button is visible during a search, and hidden again by the
    // next emission after the search has ended.
    partyButtonView->Object().SetActive(stage->IsMulti() || isInParty);
  });
}

void DungeonAreaDetailView::ShareStageWithParty() {
  subscriptions << DungeonParty::ObserveCreateParty().Subscribe([this](auto) {
    const auto& stage = areaView->SelectedStage();
    // A view that isn't visible keeps its selection, so the check on the hierarchy stops it from
    // giving the party its stage.
    if (stage && stage->IsMulti() && Object().IsActiveInHierarchy()) Run(DungeonParty::SetStageIdAsync(stage->Id()));
  });
  subscriptions << app::DungeonContext::Instance().ObserveOpenPartyMenuDialog().Subscribe([this](auto) {
    const auto& stage = areaView->SelectedStage();
    if (stage && stage->IsMulti())  // other stages have no party search
      app::DungeonContext::Instance().SetStageIdForSearchParty(stage->Id());
  });
}

engine::Task<> DungeonAreaDetailView::Skip() {
  // A copy, so that choosing another stage during the sequence doesn't change the one being
  // skipped.
  const auto stage = areaView->SelectedStage();
  if (!stage || !stage->SkipCheck()) co_return;
  // An empty result means that there is nothing to report, and listeners hear nothing.
  if (const auto result = co_await DungeonSkip::StartSequence(stage->SkipCheck())) skipped.OnNext(*result);
}

engine::Task<> DungeonAreaDetailView::OpenEquipmentRecords() {
  const auto stage = areaView->SelectedStage();
  const auto stageId = stage ? stage->EquipmentRecordStageId() : std::nullopt;
  // Without a stage, or for a stage without records, no request is sent and no dialog opens.
  if (!stageId) co_return;
  recordsDialog = EquipmentUsageRecordDialog::Open(co_await net::EquipmentApi::GetAreaRecordsList(*stageId));
}

}  // namespace dungeons
