/*
 * Works out what an enhancement try can bring and which pieces may pass their enhancement on. Most
 * of it starts from the master row for the piece's category and current enhancement.
 * EnhancementChance copies the rates from that row once, so it must be built again after the piece
 * changes. Where the row is missing, growth and basic rate fall back to 0.
 */
#include "features/items/enhancement/rules/enhancement.h"

#include "engine/values/rounding.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/equipment.h"
#include "master/queries/items.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "proto/enum_item.pb.h"
#include "puser/equipment.pb.h"

namespace items {

using master::MasterUtil;

master::RowPtr<pmaster::EnhancementRank> EnhancementRankOf(const puser::Equipment& equipment) {
  return master::MasterCache::GetEnhancementRank(GroupCategory(equipment), equipment.enhancement());
}

uint32_t GrowthPercent(const puser::Equipment& equipment) {
  const auto rank = EnhancementRankOf(equipment);
  // The fraction is cut off, not rounded: a rate of 0.125 gives 12.
  return rank ? engine::TruncateTo<uint32_t>(rank->growth_rate() * 100.f) : 0;
}

uint32_t BestBlessedEnhancement(const puser::Equipment& equipment) {
  const auto steps = MasterUtil::GetConstantValue<uint32_t>("equipment_enhancement_blessing_max_rank");
  // The cap matters near the top: with 3 steps and a highest rank of 10, a piece at 8 gets 10, not
  // 11.
  return std::min(equipment.enhancement() + steps,
                  master::EnhancementRankMaster::FindMaxRank(GroupCategory(equipment)));
}

EnhancementChance::EnhancementChance(const puser::Equipment& equipment, bool isBoosted)
    : failureBonus(equipment.enhancement_correction_rate()) {
  if (const auto rank = EnhancementRankOf(equipment)) {
    basicRate = rank->success_rate();
    pityRate = rank->pity_timer_rate();
  }
  if (isBoosted) boostFactor = MasterUtil::GetConstantValue<float>("equipment_enhancement_boost_value");
  // Must come after the row is read, because the gauge needs pityRate. The boost plays no part in
  // it.
  gauge = RateToPercentFailureRate(failureBonus, pityRate);
}

// The boost multiplies only the basic rate, never the bonus from failures: 0.3 * 1.5 + 0.05 gives
// 0.5. The clamp keeps a strong boost from passing 1.
float EnhancementChance::Rate() const { return std::clamp(failureBonus + basicRate * boostFactor, 0.f, 1.f); }

master::RowPtr<pmaster::Item> InheritItem() {
  const auto rows = master::ItemMaster::FindAllByType(proto::ItemCategory::EquipmentEnhancementInheritMaterial);
  return rows.empty() ? nullptr : rows.front();
}

uint32_t InheritCost() { return MasterUtil::GetConstantValue<uint32_t>("equipment_enhancement_inherit_cost"); }

bool CanInheritFrom(const puser::Equipment& base, const puser::Equipment& source) {
  // The strict comparison also rules out the base itself as its own source.
  return source.enhancement() > base.enhancement() && GroupCategory(source) == GroupCategory(base) &&
         MasterOf(source).bg_rgb() == MasterOf(base).bg_rgb();
}

}  // namespace items
