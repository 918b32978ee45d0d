// The main routine's connection to the battle room.

#pragma once

#include "engine/rx/observable.h"
#include "realtime/events/raise_event_result.h"

namespace battle {

class IRoutineBroker {
 public:
  virtual ~IRoutineBroker() = default;

  // Live: nothing is kept for later subscribers.
  virtual rx::Observable<realtime::RaiseEventResult> ObserveEvents() = 0;

  // Whether it was sent. An InvalidOperation on any client but the master.
  virtual bool PublishMoveEnd(int16_t id) = 0;
  virtual bool PublishReturnEnd(int16_t id) = 0;
  // Tells which wave the local player waits for; whether that is another one than before.
  virtual bool PublishWaveWait(uint8_t wave) = 0;
  // Clears the battle's properties and leaves the room.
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
