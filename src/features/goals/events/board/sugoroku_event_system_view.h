// The screen of the board game.

#pragma once

#include "engine/ui/canvas.h"
#include "features/goals/events/board/sugoroku_event_dice_view.h"
#include "features/goals/events/board/sugoroku_event_squares_view.h"
#include "features/goals/events/screen/event_roll_buttons_view.h"
#include "features/goals/events/screen/event_system_view.h"

namespace proto {
class SugorokuPlay;
}

namespace goals {

class SugorokuEventSystemView : public EventSystemView {
 public:
  void Open(std::shared_ptr<SugorokuEventSystem> game, const EventModel& model);

 private:
  void ShowProgress();
  void ShowLap(uint32_t laps);
  void FadeSurroundings(bool isRolling);
  engine::Task<> Roll(uint32_t count);
  engine::Task<> ShowResultSequence(RollProgress before, RollProgress after);
  engine::Task<> ShowResultMultiSequence(const proto::SugorokuPlay& reply);
  void OpenLapRewards();

  engine::Ref<SugorokuEventSquaresView> squaresView{this, "squaresView"};
  engine::Ref<SugorokuEventDiceView> diceView{this, "diceView"};
  engine::Ref<EventRollButtonsView> rolls{this, "rolls"};
  engine::Ref<engine::CanvasGroup> shade{this, "shade"};  // over the background
  engine::Ref<engine::Text> totalRollCountText{this, "totalRollCountText"}, lapCountText{this, "lapCountText"};
  engine::Ref<engine::Text> freeRollCountLimitText{this, "freeRollCountLimitText"};
  engine::Ref<common::BonusIconView> nextLapReward{this, "nextLapReward"};
  engine::Ref<engine::Button> lapRewardListDialogOpenButton{this, "lapRewardListDialogOpenButton"};

  std::shared_ptr<SugorokuEventSystem> board;
  rx::SerialDisposable lapRewards, fading;
};

}  // namespace goals
