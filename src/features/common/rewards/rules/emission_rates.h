// The chance of each content of a random box, computed from the master data.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace pmaster {
class Item;
class Reward;
}  // namespace pmaster

namespace common {

struct EmissionRateData {
  float emissionRate;  // 0 to 1
  const pmaster::Reward* master;
  uint32_t equipmentRarity;  // 0: none
};

struct LabelledRate {
  std::string label;
  float rate;
};

// In master order. Rewards without weights share their group equally; groups without weights are pooled.
std::vector<EmissionRateData> CalculateEmissionRates(const pmaster::Item& randomBox, float lowThreshold);

// The rows that the player reads: sorted by target id, with equal labels summed, and without rates below 0.001 %.
std::vector<LabelledRate> GetEmissionRates(const pmaster::Item& randomBox);

}  // namespace common
