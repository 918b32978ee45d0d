// The parts of the protocol that describe a player. Members are in the order of transmission.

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
  int32_t index = 0;  // the index in the deck
  PlayerLife life;
  bool operator==(const PlayerParameter&) const = default;
};

// HP and MP as shares of the maximum.
struct PlayerHpMpRate {
  float hpRate = 0, mpRate = 0;
};

struct PlayerSpec {
  uint64_t playerId = 0;
  std::string name;
  eJob job{};
  int32_t gender = 0;
  int32_t distancePerSec = 0;  // in position units
  int32_t viewLength = 0;      // in cells
  std::vector<PlayerParameter> parameters;
  eJobSkillType skillType{};
  float skillValue = 0;

  bool operator==(const PlayerSpec&) const = default;
  // Sets the values that depend on the job.
  void ApplyJob(const pmaster::GvgJob& row);
};

}  // namespace gvg
