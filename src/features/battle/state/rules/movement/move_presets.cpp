/*
 * Provides the settings of melee moves, which Tuning loads in the first call and then keeps.
 */
#include "features/battle/state/rules/movement/move_presets.h"

#include "features/battle/state/rules/movement/tuning.h"

namespace battle {

const CharacterMoveParamaterPrisets& CharacterMoveParamaterPrisets::Get() {
  return Tuning<CharacterMoveParamaterPrisets>("Battle/CharacterMoveParamaterPrisets");
}

}  // namespace battle
