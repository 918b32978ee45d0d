// Applies the server's property maps to a character. They change the server's values of gauges and statuses. The
// displayed values follow with the hits, or at once after a sync. An entry that can't be applied is logged and skipped.

#pragma once

#include <vector>

#include "features/battle/state/rules/battle_character_data.h"
#include "realtime/events/character_property_resolver.h"
#include "realtime/events/content.h"

namespace battle {

class PropertyResolver {
 public:
  explicit PropertyResolver(std::vector<AilmentDataPtr> ailmentDatas) : ailmentDatas(std::move(ailmentDatas)) {}

  // Returns the character's id. Logs an error and returns 0 if the map has none; ignore such a map.
  int16_t ResolveId(const realtime::ByteChanges& map) const;
  uint8_t ResolveIndex(const realtime::ByteChanges& map) const;

  void Apply(BattleCharacterData& data, const realtime::ByteChanges& changes) const;
  // Applies a map with the complete state: removes statuses that aren't in it and updates the displayed values. The
  // caller shows a new form.
  void Sync(BattleCharacterData& data, const realtime::ByteChanges& state) const;

 private:
  void ResolveAndApply(BattleCharacterData& data, uint8_t index, int32_t value) const;
  void ApplyAilment(BattleCharacterData& data, Ailment ailment, int32_t remainingCount) const;

  std::vector<AilmentDataPtr> ailmentDatas;
};

// Applies maps with accumulated buffs and debuffs.
class AccumPropertyResolver {
 public:
  int16_t ResolveId(const realtime::ShortChanges& map) const;
  uint8_t ResolveIndex(const realtime::ShortChanges& map) const;

  void Apply(BattleCharacterData& data, const realtime::ShortChanges& changes) const;
  void Sync(BattleCharacterData& data, const realtime::ShortChanges& state) const;
};

}  // namespace battle
