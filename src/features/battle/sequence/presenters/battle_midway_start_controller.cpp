#include "features/battle/sequence/presenters/battle_midway_start_controller.h"

#include "features/battle/flow/routine/auto_talk_interactor.h"
#include "features/battle/flow/routine/main_routine_presenter.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "realtime/events/raise_event.h"

namespace battle {

void BattleMidwayStartController::WaitForMidwayStart() {
  status = {.isMidwayReadyWaiting = true, .isMidwayStartWaiting = true};
  reservedMessage = rx::Guard(messages.ReserveWaitForOtherPlayerMessage());
  subscriptions << field.ObserveBattleStatus().Subscribe([this](auto) { HideMessageBetweenWaves(); });
  subscriptions << realtime::RaiseEvent::ObserveEventWithCode(realtime::EvCode::MidwayStart)
                       .First()
                       .Subscribe([this](const auto&) { OnMidwayStart(); });
}

void BattleMidwayStartController::OnMidwayReadySuccess() {
  status.isMidwayReadyWaiting = false;
  HideMessageBetweenWaves();
}

void BattleMidwayStartController::OnMidwayStart() {
  HideMessage();
  Run(uiView.PlayMenuObjectsAnimation(true));
  status.isMidwayStartWaiting = false;
  autoTalk.Start();
}

// Hides the message for players who join between two waves, because everybody is waiting then.
void BattleMidwayStartController::HideMessageBetweenWaves() {
  if (!status.isMidwayReadyWaiting && field.Status() != BattleStatus::Battle) HideMessage();
}

void BattleMidwayStartController::HideMessage() {
  if (reservedMessage.IsDisposed()) return;
  reservedMessage.Dispose();
  messages.HideWaitForOtherPlayerMessage();
}

}  // namespace battle
