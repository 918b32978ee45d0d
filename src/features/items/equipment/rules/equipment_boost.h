// Event boosts: passive skills that a piece of equipment gives in one area for a limited time.

#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "app/clock/app_date_time.h"
#include "engine/values/date_time.h"

namespace pmaster {
class Equipment;
class EquipmentSpecialEffectArea;
class PvpSpecialEffectArea;
}  // namespace pmaster

namespace items {

struct EquipmentBoost {
  const pmaster::Equipment* equipment = nullptr;
  uint32_t areaId = 0;  // 0: the arena
  uint32_t passiveSkillId = 0;
  uint32_t limit = 0;          // the limit break that it belongs to
  std::string dateBoost = {};  // its period, where that is shown
};

using EquipmentBoostList = std::vector<EquipmentBoost>;

// The boosts that run at one moment: usually when the screen opened.
class EquipmentBoostRepository {
 public:
  explicit EquipmentBoostRepository(engine::DateTime date) : date(date) {}

  const EquipmentBoostList& Find(uint32_t areaId);

  static EquipmentBoostList Create(engine::DateTime date, uint32_t areaId);
  static EquipmentBoostList CreateForArena(engine::DateTime date = app::AppDateTime::Now());
  // One for each skill of the row.
  static EquipmentBoostList CreateBoost(const pmaster::EquipmentSpecialEffectArea& row);
  static EquipmentBoostList CreateBoost(const pmaster::PvpSpecialEffectArea& row, const std::string& dateBoost,
                                        uint32_t areaId);

 private:
  engine::DateTime date;
  std::unordered_map<uint32_t, EquipmentBoostList> cache;
};

// `equipmentId` is a master id.
struct EquipmentBoostUtil {
  // Whether a boost runs now, in any area and at any limit break.
  static bool ContainsEquipmentBoost(uint32_t equipmentId);
  // Returns the running boosts of a piece, for all areas and limit breaks.
  static EquipmentBoostList FindRunning(uint32_t equipmentId);
};

}  // namespace items
