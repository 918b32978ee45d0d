// The screen of the roulette.

#pragma once

#include "features/goals/events/roulette/roulette_event_roulette_view.h"
#include "features/goals/events/rules/roulette_event.h"
#include "features/goals/events/screen/event_roll_buttons_view.h"
#include "features/goals/events/screen/event_system_view.h"

namespace goals {

class RouletteEventSystemView : public EventSystemView {
 public:
  void Open(std::shared_ptr<RouletteEventSystem> game, const EventModel& model);

 private:
  void ShowProgress(const RollProgress& progress);
  engine::Task<> Roll(uint32_t count);
  void OpenLapRewards();

  engine::Ref<RouletteEventRouletteView> rouletteView{this, "rouletteView"};
  engine::Ref<EventRollButtonsView> rolls{this, "rolls"};
  engine::Ref<engine::Text> textTotalCount{this, "textTotalCount"}, timesToGetText{this, "timesToGetText"};
  engine::Ref<engine::SceneObject> nextReward{this, "nextReward"};
  engine::Ref<common::BonusIconView> nextGetBonusIconView{this, "nextGetBonusIconView"};
  engine::Ref<engine::Button> lapRewardListDialogOpenButton{this, "lapRewardListDialogOpenButton"};

  std::shared_ptr<RouletteEventSystem> roulette;
  rx::SerialDisposable lapRewards;
};

}  // namespace goals
