/*
 * Turns master rows of special effects into boosts, one per known passive skill. Area rows and
 * arena rows pass through the same template and differ in where the area id and the period text
 * come from. The repository fixes a moment at construction and caches its lists per area, whereas
 * the utility functions look at the current time for one piece of equipment.
 */
#include "features/items/equipment/rules/equipment_boost.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/passive_skill.pb.h"

namespace items {
namespace {

// Yields zero to two boosts. A row whose equipment is unknown is logged and gives none, so one bad
// row does not stop the others.
template <class Row>
EquipmentBoostList BoostsOfRow(const Row& row, uint32_t areaId, const std::string& dateBoost) {
  const auto equipment = master::Find<pmaster::Equipment>(row.equipment_id());
  if (!equipment) {
    engine::LogError(engine::Format("A boost names the unknown equipment {0}.", row.equipment_id()));
    return {};
  }
  EquipmentBoostList boosts;
  for (const uint32_t skillId : {row.passive_skill_id_1(), row.passive_skill_id_2()}) {
    // A skill id without a master row is passed over silently, which lets a row fill just one of
    // its two skill columns.
    if (master::Find<pmaster::PassiveSkill>(skillId))
      boosts.push_back({&*equipment, areaId, skillId, row.limit(), dateBoost});
  }
  return boosts;
}

// One date is applied to all rows, so the list is consistent even if a period ends while it is
// being built.
EquipmentBoostList BoostsRunningAt(engine::DateTime date,
                                   const master::Rows<pmaster::EquipmentSpecialEffectArea>& rows) {
  EquipmentBoostList boosts;
  for (const auto* row : rows) {
    if (master::IsInPeriod(*row, date))
      std::ranges::move(EquipmentBoostRepository::CreateBoost(*row), std::back_inserter(boosts));
  }
  return boosts;
}

}  // namespace

const EquipmentBoostList& EquipmentBoostRepository::Find(uint32_t areaId) {
  const auto found = cache.find(areaId);
  // The list for an area is built on first request and kept, even when it is empty. The returned
  // reference stays valid as other areas are added, because an unordered_map does not move its
  // elements when it grows.
  return found != cache.end() ? found->second : cache.emplace(areaId, Create(date, areaId)).first->second;
}

EquipmentBoostList EquipmentBoostRepository::Create(engine::DateTime date, uint32_t areaId) {
  return BoostsRunningAt(date, master::MasterCache::GetEquipmentSpecialEffectAreaByAreaId(areaId));
}

// Walks the whole arena table, as these rows are not looked up by area. The boosts get area id 0
// and carry their period as text, in the form "open ~ close".
EquipmentBoostList EquipmentBoostRepository::CreateForArena(engine::DateTime date) {
  EquipmentBoostList boosts;
  for (const auto* row : master::MasterRepository::Get<pmaster::PvpSpecialEffectArea>()) {
    if (!master::IsInPeriod(*row, date)) continue;
    const std::string period = app::AppDateTime::ParseDateTimeText(row->open_date()) + " ~ " +
                               app::AppDateTime::ParseDateTimeText(row->close_date());
    std::ranges::move(CreateBoost(*row, period, 0), std::back_inserter(boosts));
  }
  return boosts;
}

EquipmentBoostList EquipmentBoostRepository::CreateBoost(const pmaster::EquipmentSpecialEffectArea& row) {
  // The period text stays empty here; only arena boosts made by CreateForArena are given one in
  // this code.
  return BoostsOfRow(row, row.area_id(), {});
}

EquipmentBoostList EquipmentBoostRepository::CreateBoost(const pmaster::PvpSpecialEffectArea& row,
                                                         const std::string& dateBoost, uint32_t areaId) {
  return BoostsOfRow(row, areaId, dateBoost);
}

// Checks periods only and stops at the first running row. It builds no boosts and does not look up
// the skills, so it is the cheaper question when a yes or no is enough.
bool EquipmentBoostUtil::ContainsEquipmentBoost(uint32_t equipmentId) {
  return std::ranges::any_of(master::MasterCache::GetEquipmentSpecialEffectAreaByEquipmentId(equipmentId),
                             [](const auto* row) { return master::IsInPeriod(*row); });
}

EquipmentBoostList EquipmentBoostUtil::FindRunning(uint32_t equipmentId) {
  return BoostsRunningAt(app::AppDateTime::Now(),
                         master::MasterCache::GetEquipmentSpecialEffectAreaByEquipmentId(equipmentId));
}

}  // namespace items
