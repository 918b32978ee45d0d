/*
 * Finds characters by id through the given function and passes aim and target marks on to them,
 * ignoring ids that have no character.
 */
#include "features/battle/commands/player_target_presenter.h"

namespace battle {

void PlayerTargetPresenter::Aim(int16_t from, int16_t to) {
  // Target id 0 skips the lookup and clears the aim.
  if (auto* const character = find(from)) character->AimAt(to == 0 ? nullptr : find(to));
}

void PlayerTargetPresenter::Target(int16_t id) {
  if (auto* const character = find(id)) character->OnTargetedFromUser();
}

void PlayerTargetPresenter::Untarget(int16_t id) {
  if (auto* const character = find(id)) character->OnUnTargetedFromUser();
}

}  // namespace battle
