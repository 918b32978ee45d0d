// Applies the server's property maps to a character. They change the server's side of gauges and statuses; the shown
// side follows with the hits, or at once with a sync. An entry that can't be applied is logged and skipped.

#pragma once

#include <vector>

#include "features/battle/state/rules/battle_character_data.h"
#include "realtime/events/character_property_resolver.h"
#include "realtime/events/content.h"

namespace battle {

class PropertyResolver {
 public:
  explicit PropertyResolver(std::vector<AilmentDataPtr> ailmentDatas) : ailmentDatas(std::move(ailmentDatas)) {}

  // Whom the map is about. A missing entry is logged and reads as 0; ignore maps with id 0.
  int16_t ResolveId(const realtime::ByteChanges& map) const;
  uint8_t ResolveIndex(const realtime::ByteChanges& map) const;

  void Apply(BattleCharacterData& data, const realtime::ByteChanges& changes) const;
  // For a map with the whole state: drops what it lacks and brings the display level. The caller shows a new form.
  void Sync(BattleCharacterData& data, const realtime::ByteChanges& state) const;

 private:
  void ResolveAndApply(BattleCharacterData& data, uint8_t index, int32_t value) const;
  void ApplyAilment(BattleCharacterData& data, Ailment ailment, int32_t remainingCount) const;

  std::vector<AilmentDataPtr> ailmentDatas;
};

// The same for accumulated buffs and debuffs.
class AccumPropertyResolver {
 public:
  int16_t ResolveId(const realtime::ShortChanges& map) const;
  uint8_t ResolveIndex(const realtime::ShortChanges& map) const;

  void Apply(BattleCharacterData& data, const realtime::ShortChanges& changes) const;
  void Sync(BattleCharacterData& data, const realtime::ShortChanges& state) const;
};

}  // namespace battle
