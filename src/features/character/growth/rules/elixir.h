// Elixirs raise the player's stats for good. Each is made level by level; a full rank leads to the next one once the
// sum of all job levels is high enough.

#pragma once

#include <string>
#include <utility>

#include "engine/rx/observable.h"
#include "features/character/growth/rules/material_cost.h"
#include "features/character/stats/rules/parameter.h"
#include "master/master_data.h"

namespace pmaster {
class Elixir;
}

namespace character {

// The stats that growth adds. An elixir's are in the order of its passive skills.
using StatGains = std::vector<std::pair<Parameter, double>>;

struct ElixirProgress {
  uint32_t rank = 1, level = 0;
};

// One elixir at one moment. A full rank counts as level 0 of the next one if that is unlocked.
class CharacterElixirModel {
 public:
  CharacterElixirModel(uint32_t elixirId, ElixirProgress stored, uint32_t totalJobLevel);
  static CharacterElixirModel ForPlayer(const app::StoredContext& stored, uint32_t elixirId);
  // In master order. One whose stored rank the master data lacks is left out.
  static std::vector<CharacterElixirModel> All(const app::StoredContext& stored);

  bool IsKnown() const { return row != nullptr; }
  uint32_t ElixirId() const { return elixirId; }
  const std::string& ElixirName() const;
  uint32_t Rank() const;
  uint32_t NowLevel() const { return level; }
  uint32_t MaxLevel() const;
  uint32_t CountToRankUp() const { return MaxLevel() - std::min(level, MaxLevel()); }
  bool IsMax() const { return CountToRankUp() == 0; }
  master::RowPtr<pmaster::Elixir> NextRank() const;  // unlocked or not

  // The elixir's stats with `moreLevels` more levels of its rank.
  StatGains CreateParameters(uint32_t moreLevels = 0) const;
  // The essence, then the red, blue, yellow and green bean.
  MaterialCosts Materials(uint32_t levels) const;
  uint32_t Dodo() const;  // for one level
  // How many levels the player can pay. 0 if the row lacks a price.
  uint32_t CalcMakeableMaxCountWithInRank(const Holdings& holdings) const;

 private:
  uint32_t elixirId, level;
  master::RowPtr<pmaster::Elixir> row;
};

struct ElixirBadge {
  // Whether some elixir can be made: now, and when that changes.
  static rx::Observable<bool> ObserveBadge(const app::StoredContext& stored);
};

}  // namespace character
