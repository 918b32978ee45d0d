/*
 * Connects the tower's result buttons to a new battle entry. Setup creates the entry, then offers
 * the next floor and a retry, each with the stage that the tower rules allow. A click passes its
 * stage to the entry and starts it, until EndEntry destroys the entry.
 */
#include "features/battle/results/pages/tower_buttons_page.h"

#include "app/context/dungeon_context.h"
#include "engine/rx/time.h"
#include "features/battle/flow/endings/battle_party.h"
#include "features/battle/results/rules/tower_stages.h"
#include "features/home/review/rules/app_review.h"
#include "pmaster/stage.pb.h"

namespace battle {

PageFlow TowerButtonsPage::Setup(const BattleResultModel& model) {
  entry.emplace(std::make_shared<BattleEntryPresenter>(BattleEntryPresenter::Options{.jump = false}));
  Offer(*nextFloorButton, NextTowerStage(model));
  Offer(*retryButton, RetryTowerStage(model));
  home::AppReview::CheckTowerFloor(model.clear.stage_id());
  return {.shouldWait = true, .shouldProceed = false};
}

// A member of a party can't start a battle alone.
void TowerButtonsPage::Offer(engine::Button& button, const EntryStage& stage) {
  // The condition is watched, not read once, so a button disappears when the player joins a room
  // and returns when they leave it. An invalid stage keeps its button hidden, which is why the
  // click handler can use the stage pointer unchecked.
  const auto isOffered = rx::EveryValueChanged<bool>([stage] { return stage.IsValid() && !BattleParty::IsInRoom(); });
  subscriptions << isOffered.Subscribe([&button](bool isShown) { button.Object().SetActive(isShown); });
  subscriptions << button.ObserveClick().Subscribe([this, stage](auto) {
    if (!entry) return;  // the player has pressed "leave"
    app::DungeonContext::Instance().TowerLastEntried(stage.stage->area_id(), stage.Id());
    entry->SelectStage(stage);
    entry->Start();
  });
}

}  // namespace battle
