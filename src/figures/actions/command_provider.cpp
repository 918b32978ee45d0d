/*
 * Gives weapon visibility a default that changes nothing and logs one warning per program run,
 * however many characters call it.
 */
#include "figures/actions/command_provider.h"

#include "engine/log.h"

namespace figures {

void IStateMachineCommandProvider::SetWeaponVisibility(bool) {
  static bool hasWarned = false;
  if (!std::exchange(hasWarned, true))
    engine::LogWarning("A timeline hides a weapon, but weapons are merged into their models and stay visible.");
}

}  // namespace figures
