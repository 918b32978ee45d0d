/*
 * Turns the level rows of an anima into a table of running token totals and looks up levels,
 * bonuses and gauge positions in it. The constructor sorts the rows and sums their costs; the
 * lookups then search by total or by index and depend on that order.
 */
#include "features/character/animas/rules/anima_levels.h"

#include <algorithm>

#include "features/character/stats/rules/efficiency/battle_efficiency.h"
#include "master/master_cache.h"
#include "pmaster/anima.pb.h"

namespace character {

AnimaLevelTable::AnimaLevelTable(uint32_t animaId) {
  const auto rows = master::MasterCache::GetAnimaPageLevels(animaId);
  std::vector<const pmaster::AnimaPageLevel*> sorted(rows.begin(), rows.end());
  std::ranges::stable_sort(sorted, {}, &pmaster::AnimaPageLevel::level);
  // A row holds the cost of leaving its level, the table that of reaching it, so each cost moves
  // one row on. Levels 0, 1, 2 with costs 10, 20, 0 get 0, 10, 20 as their own cost and 0, 10, 30
  // as total. The last row's cost is not used.
  uint32_t toNext = 0, total = 0;
  for (const auto* row : sorted) {
    total += toNext;
    levels.push_back({row->level(),
                      toNext,
                      total,
                      {row->passive_skill_id_1(), row->passive_skill_id_2(), row->passive_skill_id_3()}});
    toNext = row->require();
  }
}

const AnimaLevelDefinition& AnimaLevelTable::GetLevel(uint32_t tokens) const {
  // Finds the first total above the tokens and steps back. With totals 0, 10, 30, both 10 and 29
  // tokens give level 1, and 30 or more give level 2. The table must not be empty.
  const auto above = std::ranges::upper_bound(levels, tokens, {}, &AnimaLevelDefinition::totalRequiredToken);
  return *std::prev(above);  // the first needs no tokens
}

const AnimaLevelDefinition* AnimaLevelTable::FindNextLevel(const AnimaLevelDefinition& level) const {
  // Searches for a greater index, so gaps in the numbering do no harm. The result points into this
  // table and is valid as long as it.
  const auto next = std::ranges::upper_bound(levels, level.index, {}, &AnimaLevelDefinition::index);
  return next == levels.end() ? nullptr : &*next;
}

BattleEfficiencyModificationSnapshot AnimaLevelTable::Buff(const AnimaLevelDefinition& level) const {
  const auto* const next = FindNextLevel(level);
  // Level 0 lists what the next level will improve, but with the previous value on both sides, so
  // no gain is shown yet.
  const bool isPreview = level.index == 0 && next;
  const auto granted = SnapshotOfPassiveSkills(isPreview ? next->passiveSkillIds : level.passiveSkillIds);
  std::vector<BattleEfficiencyItemDifference> entries;
  for (const auto& entry : granted.Values()) {
    // Tests the granted value before the preview replaces it, so parameters that stay at 0 are
    // left out in both cases.
    if (entry.currentValue == 0) continue;
    entries.push_back({entry.definition, entry.previousValue, isPreview ? entry.previousValue : entry.currentValue});
  }
  return BattleEfficiencyModificationSnapshot(std::move(entries));
}

float AnimaLevelTable::Position(uint32_t tokens) const {
  const AnimaLevelDefinition& level = GetLevel(tokens);
  const auto* const next = FindNextLevel(level);
  // With totals 0, 10, 30, 15 tokens are at level 1 and (15 - 10) / 20 of the way on, which gives
  // 1.25. The last level has no share, so surplus tokens don't move it.
  const float share =
      next ? static_cast<float>(tokens - level.totalRequiredToken) / static_cast<float>(next->requiredTokenQuantity)
           : 0;
  return static_cast<float>(level.index) + share;
}

}  // namespace character
