/*
 * Lays five sections end to end and finds a number's section by comparing it with their ends.
 */
#include "realtime/events/character_property_resolver.h"

namespace realtime {

// Members are initialized in the order of their declaration, so every section must be declared
// after the one whose end it starts from. The buff list serves twice, hence the copy before the
// move. With 13 defaults and 3 buffs, debuffs start at 16.
CharacterPropertyResolver::CharacterPropertyResolver(std::vector<CharacterProperty> defaults,
                                                     std::vector<uint8_t> buffs, std::vector<uint8_t> ailments,
                                                     std::vector<uint8_t> possessionSlots)
    : defaults(0, std::move(defaults)),
      buffs(this->defaults.End(), buffs),
      debuffs(this->buffs.End(), std::move(buffs)),
      ailments(debuffs.End(), std::move(ailments)),
      possessions(this->ailments.End(), std::move(possessionSlots)) {}

CharacterPropertyType CharacterPropertyResolver::ResolveType(int index) const {
  if (index < defaults.End()) return CharacterPropertyType::Default;
  if (index < buffs.End()) return CharacterPropertyType::Buff;
  if (index < debuffs.End()) return CharacterPropertyType::Debuff;
  if (index < ailments.End()) return CharacterPropertyType::Ailment;
  if (index < possessions.End()) return CharacterPropertyType::Possession;
  throw engine::ArgumentOutOfRange(engine::Format("Index out of range {0}.", index), "index");
}

}  // namespace realtime
