// The state of a raid. Members are in wire order.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace realtime::messages {

struct RankingRow {
  std::string name;
  int32_t rank = 0;
  int64_t score = 0;
  bool isSelf = false;
  static constexpr const char* Text = "[Ranking]Name:{0}, Rank:{1}, Score:{2}, IsSelf:{3}";
};

struct RaidStatsResponse {
  bool exists = false;
  int32_t bossHp = 0;  // defeated if 0 or less
  int32_t bossMaxHp = 0;
  std::vector<RankingRow> rankings;
};

}  // namespace realtime::messages
