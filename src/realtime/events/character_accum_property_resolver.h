// Property numbers of a character's accumulated buffs and debuffs, built like those of CharacterPropertyResolver. Each
// step of a buff kind has its own code (AccumBuffDebuffPacker).

#pragma once

#include <cstdint>
#include <vector>

#include "realtime/events/index_section.h"

namespace realtime {

enum class CharacterAccumPropertyType : uint8_t { Default = 0, AccumBuff = 1, AccumDebuff = 2 };
enum class CharacterAccumProperty : uint8_t { Id = 0, Index = 1 };

class CharacterAccumPropertyResolver {
 public:
  CharacterAccumPropertyResolver(std::vector<CharacterAccumProperty> defaults, const std::vector<uint8_t>& buffs);

  int Length() const { return accumDebuffs.End(); }
  CharacterAccumPropertyType ResolveType(int index) const;

  int ResolveDefaultIndex(CharacterAccumProperty value) const { return defaults.IndexOf(value); }
  int ResolveAccumBuffIndex(int16_t code) const { return accumBuffs.IndexOf(code); }
  int ResolveAccumDebuffIndex(int16_t code) const { return accumDebuffs.IndexOf(code); }

  CharacterAccumProperty ResolveDefaultType(int index) const { return defaults.ValueAt(index); }
  int16_t ResolveAccumBuffType(int index) const { return accumBuffs.ValueAt(index); }
  int16_t ResolveAccumDebuffType(int index) const { return accumDebuffs.ValueAt(index); }

 private:
  IndexSection<CharacterAccumProperty> defaults;
  IndexSection<int16_t> accumBuffs;
  IndexSection<int16_t> accumDebuffs;
};

}  // namespace realtime
