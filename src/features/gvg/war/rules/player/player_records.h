// What the wire says about a player. Members are in wire order.

#pragma once

#include <string>
#include <vector>

#include "features/gvg/war/rules/enums.h"

namespace pmaster {
class GvgJob;
}

namespace gvg {

struct PlayerLife {
  int32_t hp = 0, mp = 0;
  bool operator==(const PlayerLife&) const = default;
};

struct PlayerParameter {
  int32_t index = 0;  // in the deck
  PlayerLife life;
  bool operator==(const PlayerParameter&) const = default;
};

// Shares of the maximum.
struct PlayerHpMpRate {
  float hpRate = 0, mpRate = 0;
};

struct PlayerSpec {
  uint64_t playerId = 0;
  std::string name;
  eJob job{};
  int32_t gender = 0;
  int32_t distancePerSec = 0;  // position units
  int32_t viewLength = 0;      // cells
  std::vector<PlayerParameter> parameters;
  eJobSkillType skillType{};
  float skillValue = 0;

  bool operator==(const PlayerSpec&) const = default;
  // Fills in what follows from the job.
  void ApplyJob(const pmaster::GvgJob& row);
};

}  // namespace gvg
