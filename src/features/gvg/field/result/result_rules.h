// Decides whether a side has won, and sorts the ranking.

#pragma once

#include "features/gvg/war/rules/protocol/war_result.h"

namespace gvg {

bool HasWon(const WarResult& result, eTeam own);
std::string ResultCondition(const WarResult& result, const War& war, eTeam own);

// The part of the gauge that the higher score fills, from 0 to 1.
float LeadShare(int32_t score, int32_t otherScore);

enum class SortType { None, Rank, PlayerName, Contribution, Guild };

// The sorting of the ranking. Each touch on a column's header changes it: ascending, descending, by rank.
struct RankingOrder {
  void OnSort(SortType next);
  std::vector<WarResult::Contribution> Apply(std::vector<WarResult::Contribution> rows) const;

  SortType type = SortType::None;
  bool isDescending = false;
};

}  // namespace gvg
