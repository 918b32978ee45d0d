/*
 * Runs a round trip for the auto mode and the battle speed: a click sends the next value as a
 * battle event, and the handler of the returning event updates the OptionModel and the view. The
 * constructor shows the stored values and subscribes to clicks and echoes. Sync then sends the
 * stored values, so they take effect through the same handlers.
 */
#include "features/battle/hud/options/option_interactor.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/battle/hud/options/battle_option_view.h"
#include "features/battle/hud/options/option_presenter.h"
#include "features/battle/state/rules/server/battle_events.h"
#include "figures/time/time_manager.h"
#include "realtime/service/realtime_client.h"

namespace battle {

using realtime::EvCode;

OptionInteractor::OptionInteractor(const OptionPresenter& presenter, OptionModel& option)
    : option(option), view(presenter.View()), requestedAutoMode(option.AutoMode()) {
  BindAutoMode(presenter);
  BindHighSpeed(presenter);
}

void OptionInteractor::BindAutoMode(const OptionPresenter& presenter) {
  view.ChangeAuto(option.AutoMode());
  // Counts from the last requested mode, not the confirmed one, so quick clicks add up: two clicks
  // from FullAutoSwitchOff request FullAutoSwitchOn and then SemiAuto, even if no echo arrives in
  // between.
  subscriptions << presenter.ObserveAutoModeClick().Subscribe(
      [this](auto) { PublishAutoMode(NextAutoMode(requestedAutoMode)); });
  subscriptions << ObserveBattleEvent<uint8_t>(EvCode::AutoModeInput).Subscribe([this](uint8_t echo) {
    option.SetAutoMode(static_cast<battle::AutoMode>(echo));
    view.ChangeAuto(option.AutoMode());
  });
}

void OptionInteractor::BindHighSpeed(const OptionPresenter& presenter) {
  view.ChangeHighSpeed(option.HighSpeed());
  view.SetActiveHighSpeed(option.EnableHighSpeed());
  view.SetHighSpeedButtonInteractable(CanChangeHighSpeed());
  // The right to change the speed moves with the master client, so the button is checked again
  // after each switch.
  subscriptions << realtime::RealtimeClient::Current().roomEvent.masterClientSwitched.Observe().Subscribe(
      [this](const auto&) { view.SetHighSpeedButtonInteractable(CanChangeHighSpeed()); });
  subscriptions << presenter.ObserveHighSpeedClick().Subscribe(
      [this](auto) { PublishHighSpeed(NextHighSpeed(option.HighSpeed())); });
  subscriptions << ObserveBattleEvent<uint8_t>(EvCode::SpeedInput).Subscribe([this](uint8_t echo) {
    const auto speed = static_cast<battle::HighSpeed>(echo);
    // The pace changes on the event, not on the click. TimeScaleOf throws for a value above High,
    // before the model or the view has changed.
    figures::TimeManager::SetGlobalScale(TimeScaleOf(speed));
    // Only the master client's own choice is saved.
    option.SetHighSpeed(speed, /*isOwnChoice=*/realtime::RealtimeClient::Current().IsMasterClient());
    view.ChangeHighSpeed(speed);
  });
}

void OptionInteractor::Sync() {
  view.SetHighSpeedButtonInteractable(CanChangeHighSpeed());  // the connection may have been lost during loading
  PublishAutoMode(option.AutoMode());
  PublishHighSpeed(option.HighSpeed());
}

bool OptionInteractor::CanChangeHighSpeed() const {
  return option.EnableHighSpeed() && realtime::RealtimeClient::Current().IsMasterClient();
}

void OptionInteractor::PublishAutoMode(battle::AutoMode mode) {
  requestedAutoMode = mode;
  if (realtime::RaiseEvent::SendSelf(EvCode::AutoModeInput, static_cast<uint8_t>(mode))) return;
  engine::LogError(engine::Format("Failed to publish auto mode:{0}.", static_cast<int>(mode)));
}

void OptionInteractor::PublishHighSpeed(battle::HighSpeed speed) const {
  // Sync doesn't check the role first, so a client that may not change the speed returns here
  // without logging an error.
  if (!CanChangeHighSpeed()) return;
  if (realtime::RaiseEvent::SendAll(EvCode::SpeedInput, static_cast<uint8_t>(speed))) return;
  engine::LogError(engine::Format("Failed to publish high speed:{0}.", static_cast<int>(speed)));
}

}  // namespace battle
