// Creates decks from the server's records and the master data. Throws ArgumentError if a row is missing in the master
// data.

#pragma once

#include <optional>

#include "features/battle/state/rules/battle_deck_data.h"
#include "master/master_data.h"

namespace pmaster {
class SkillModule;
}

namespace battle {

struct DeckDataCreator {
  // Only the local player's deck gets descriptions of its skills.
  static DeckPtr Create(const realtime::messages::DeckResponse& response, bool isAlly, bool isPlayer, bool isGimick);
};

struct DataTranslator {
  // Logs an error and returns nothing if the equipment isn't a weapon. A stylish weapon may change the type of the
  // effect.
  static std::optional<WeaponData> Weapon(uint32_t equipmentId, uint32_t enhancement, uint32_t stylishWeaponId);
  // Returns the widest range of a skill towards allies or towards enemies.
  static EffectRange MaxEffectRange(master::Rows<pmaster::SkillModule> modules, bool isAlly);
};

}  // namespace battle
