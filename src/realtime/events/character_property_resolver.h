// The property numbers by which the battle server sends changes of a character. The sections follow one another:
// defaults, buffs, the same buffs as debuffs, ailments, possession slots. Client and server must build them from the
// same ascending lists, as the lists aren't sent.

#pragma once

#include <cstdint>
#include <vector>

#include "realtime/events/index_section.h"

namespace realtime {

enum class CharacterPropertyType : uint8_t { Default = 0, Buff = 1, Debuff = 2, Ailment = 3, Possession = 4 };

enum class CharacterProperty : uint8_t {
  Id = 0,
  Index = 1,
  CurrentHp = 2,
  MaxHp = 3,
  CurrentMp = 4,
  MaxMp = 5,
  Form = 6,
  SwitchBlock = 7,
  ComboCount = 8,
  ComboLevel = 9,
  Inactivity = 10,
  HateTarget = 11,
  CurrentBp = 12,
};

class CharacterPropertyResolver {
 public:
  CharacterPropertyResolver(std::vector<CharacterProperty> defaults, std::vector<uint8_t> buffs,
                            std::vector<uint8_t> ailments, std::vector<uint8_t> possessionSlots);

  int Length() const { return possessions.End(); }
  CharacterPropertyType ResolveType(int index) const;

  int ResolveDefaultIndex(CharacterProperty value) const { return defaults.IndexOf(value); }
  int ResolveBuffIndex(uint8_t value) const { return buffs.IndexOf(value); }
  int ResolveDebuffIndex(uint8_t value) const { return debuffs.IndexOf(value); }
  int ResolveAilmentIndex(uint8_t value) const { return ailments.IndexOf(value); }
  int ResolvePossessionIndex(uint8_t value) const { return possessions.IndexOf(value); }

  CharacterProperty ResolveDefaultType(int index) const { return defaults.ValueAt(index); }
  uint8_t ResolveBuffType(int index) const { return buffs.ValueAt(index); }
  uint8_t ResolveDebuffType(int index) const { return debuffs.ValueAt(index); }
  uint8_t ResolveAilmentType(int index) const { return ailments.ValueAt(index); }
  uint8_t ResolvePossessionType(int index) const { return possessions.ValueAt(index); }

 private:
  IndexSection<CharacterProperty> defaults;
  IndexSection<uint8_t> buffs;
  IndexSection<uint8_t> debuffs;
  IndexSection<uint8_t> ailments;
  IndexSection<uint8_t> possessions;
};

}  // namespace realtime
