// The last page after a tower floor, with buttons for the next floor, another try, and leaving.

#pragma once

#include "engine/ui/button.h"
#include "features/battle/entry/battle_entry_interactor.h"
#include "features/battle/results/pages/battle_result_page.h"

namespace battle {

class TowerButtonsPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;
  rx::Observable<rx::Unit> ObserveLeave() const { return resetButton->ObserveClick(); }
  // Call this before the scene releases its assets, because the entry may have preloaded some.
  void EndEntry() { entry.reset(); }

 private:
  void Offer(engine::Button& button, const EntryStage& stage);

  engine::Ref<engine::Button> resetButton{this, "resetButton"};
  engine::Ref<engine::Button> retryButton{this, "retryButton"};
  engine::Ref<engine::Button> nextFloorButton{this, "nextFloorButton"};

  std::optional<PvESingleBattleEntryInteractor> entry;
};

}  // namespace battle
