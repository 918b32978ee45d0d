// How a war ended for one side, and the order of its ranking.

#pragma once

#include "features/gvg/war/rules/protocol/war_result.h"

namespace gvg {

bool HasWon(const WarResult& result, eTeam own);
std::string ResultCondition(const WarResult& result, const War& war, eTeam own);

// How much of the gauge the higher score fills: 0 to 1.
float LeadShare(int32_t score, int32_t otherScore);

enum class SortType { None, Rank, PlayerName, Contribution, Guild };

// Each touch of a column's head leads on: ascending, descending, best first.
struct RankingOrder {
  void OnSort(SortType next);
  std::vector<WarResult::Contribution> Apply(std::vector<WarResult::Contribution> rows) const;

  SortType type = SortType::None;
  bool isDescending = false;
};

}  // namespace gvg
