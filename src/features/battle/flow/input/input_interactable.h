// Tells whether the battle accepts input.

#pragma once

#include "engine/rx/observable.h"

namespace battle {

class BattleFieldData;
struct BattleMidwayStatus;

class InputInteractable {
 public:
  InputInteractable(const BattleFieldData& state, const BattleMidwayStatus& midway) : state(state), midway(midway) {}

  bool IsEnabled() const;      // commands and targets: true while a wave is fought
  bool IsEnabledMenu() const;  // true in the room, except for a player who is waiting to join
  // Emits in each frame in which commands are not accepted.
  rx::Observable<rx::Unit> ObserveDisabled() const;

 private:
  const BattleFieldData& state;
  const BattleMidwayStatus& midway;
};

}  // namespace battle
