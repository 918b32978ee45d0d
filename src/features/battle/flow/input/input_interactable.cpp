/*
 * Answers from the current battle state whether input is accepted. The check for commands adds the
 * Battle status to the menu check, so commands are closed whenever the menu is.
 */
#include "features/battle/flow/input/input_interactable.h"

#include "engine/rx/time.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "realtime/service/multiplay_manager.h"

namespace battle {

bool InputInteractable::IsEnabled() const { return state.Status() == BattleStatus::Battle && IsEnabledMenu(); }

bool InputInteractable::IsEnabledMenu() const {
  return realtime::MultiplayManager::InParty() && !midway.isMidwayStartWaiting;
}

rx::Observable<rx::Unit> InputInteractable::ObserveDisabled() const {
  return rx::EveryFrame().Where([this](rx::Unit) { return !IsEnabled(); });
}

}  // namespace battle
