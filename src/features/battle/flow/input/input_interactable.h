// Whether the battle accepts input at this moment.

#pragma once

#include "engine/rx/observable.h"

namespace battle {

class BattleFieldData;
struct BattleMidwayStatus;

class InputInteractable {
 public:
  InputInteractable(const BattleFieldData& state, const BattleMidwayStatus& midway) : state(state), midway(midway) {}

  bool IsEnabled() const;      // commands and targets: only while a wave is fought
  bool IsEnabledMenu() const;  // in the room, and not waiting to join midway
  // Checked once a frame; emits in every frame in which commands are not accepted.
  rx::Observable<rx::Unit> ObserveDisabled() const;

 private:
  const BattleFieldData& state;
  const BattleMidwayStatus& midway;
};

}  // namespace battle
