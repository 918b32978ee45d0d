// The levels of an anima, and which of them a number of tokens reaches. Level 0 is where each begins.

#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "features/character/stats/rules/efficiency/efficiency_snapshot.h"

namespace character {

struct AnimaLevelDefinition {
  uint32_t index = 0;
  uint32_t requiredTokenQuantity = 0;  // to rise from the level below
  uint32_t totalRequiredToken = 0;     // to reach it from nothing
  std::array<uint32_t, 3> passiveSkillIds{};
};

class AnimaLevelTable {
 public:
  // Empty for an anima that the master data gives no levels.
  explicit AnimaLevelTable(uint32_t animaId);

  bool IsEmpty() const { return levels.empty(); }
  const AnimaLevelDefinition& GetMaxLevel() const { return levels.back(); }
  uint32_t GetTotalRequiredToken() const { return IsEmpty() ? 0 : GetMaxLevel().totalRequiredToken; }
  const AnimaLevelDefinition& GetLevel(uint32_t tokens) const;
  bool IsMaxLevel(uint32_t tokens) const { return &GetLevel(tokens) == &GetMaxLevel(); }
  // Null after the last.
  const AnimaLevelDefinition* FindNextLevel(const AnimaLevelDefinition& level) const;

  // Returns the bonuses of a level for all jobs. Level 0 lists those that the next level will change.
  BattleEfficiencyModificationSnapshot Buff(const AnimaLevelDefinition& level) const;
  // The level with the share of the way to the next one: 2.5.
  float Position(uint32_t tokens) const;

 private:
  std::vector<AnimaLevelDefinition> levels;  // the lowest first
};

}  // namespace character
