// Connects the main routine to the battle room.

#pragma once

#include "engine/rx/observable.h"
#include "realtime/events/raise_event_result.h"

namespace battle {

class IRoutineBroker {
 public:
  virtual ~IRoutineBroker() = default;

  // Doesn't replay earlier events.
  virtual rx::Observable<realtime::RaiseEventResult> ObserveEvents() = 0;

  // Return whether the event was sent. Throw InvalidOperation on other clients than the master.
  virtual bool PublishMoveEnd(int16_t id) = 0;
  virtual bool PublishReturnEnd(int16_t id) = 0;
  // Sends the wave for which the local player is ready. Returns whether it differs from the last one.
  virtual bool PublishWaveWait(uint8_t wave) = 0;
  // Clears the player's battle properties and leaves the room.
  virtual rx::Disposable PublishBattleExit() = 0;
};

class MultiplayRoutineBroker final : public IRoutineBroker {
 public:
  static IRoutineBroker& Default();

  rx::Observable<realtime::RaiseEventResult> ObserveEvents() override;
  bool PublishMoveEnd(int16_t id) override;
  bool PublishReturnEnd(int16_t id) override;
  bool PublishWaveWait(uint8_t wave) override;
  rx::Disposable PublishBattleExit() override;
};

}  // namespace battle
