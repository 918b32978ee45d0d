#include "realtime/events/character_accum_property_resolver.h"

#include "realtime/events/data_packers.h"

namespace realtime {

CharacterAccumPropertyResolver::CharacterAccumPropertyResolver(std::vector<CharacterAccumProperty> defaults,
                                                               const std::vector<uint8_t>& buffs)
    : defaults(0, std::move(defaults)),
      accumBuffs(this->defaults.End(), AccumBuffDebuffPacker::CreateAccumBuffs(buffs)),
      accumDebuffs(accumBuffs.End(), AccumBuffDebuffPacker::CreateAccumBuffs(buffs)) {}

CharacterAccumPropertyType CharacterAccumPropertyResolver::ResolveType(int index) const {
  if (index < defaults.End()) return CharacterAccumPropertyType::Default;
  if (index < accumBuffs.End()) return CharacterAccumPropertyType::AccumBuff;
  if (index < accumDebuffs.End()) return CharacterAccumPropertyType::AccumDebuff;
  throw engine::ArgumentOutOfRange(engine::Format("Index out of range {0}.", index), "index");
}

}  // namespace realtime
