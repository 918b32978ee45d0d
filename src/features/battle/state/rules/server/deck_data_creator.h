// Joins the server's deck records with the master data. A row that the master data lacks is an ArgumentError: no deck
// is half built.

#pragma once

#include <optional>

#include "features/battle/state/rules/battle_deck_data.h"
#include "master/master_data.h"

namespace pmaster {
class SkillModule;
}

namespace battle {

struct DeckDataCreator {
  // Only the player's own deck gets skill descriptions.
  static DeckPtr Create(const realtime::messages::DeckResponse& response, bool isAlly, bool isPlayer, bool isGimick);
};

struct DataTranslator {
  // None, with a logged error, for what is no weapon. A stylish weapon may replace the effect type.
  static std::optional<WeaponData> Weapon(uint32_t equipmentId, uint32_t enhancement, uint32_t stylishWeaponId);
  // The widest reach of a skill on its own side or on the other.
  static EffectRange MaxEffectRange(master::Rows<pmaster::SkillModule> modules, bool isAlly);
};

}  // namespace battle
