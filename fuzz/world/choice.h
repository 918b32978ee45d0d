// Shared by the fuzzers of the local world: its master data, and random choices.

#pragma once

#include <memory>
#include <random>
#include <string_view>
#include <vector>

#include "master/master_data.h"
#include "master/text_tables.h"

namespace fuzz {

inline std::shared_ptr<const master::MasterData> Tables() {
  static const auto tables = std::make_shared<master::MasterData>(master::ReadTextTables("data/world/master"));
  return tables;
}

// A random generator whose seed is the input, so that short inputs try many paths, too.
class Choice {
 public:
  explicit Choice(std::string_view input) {
    std::seed_seq seed(input.begin(), input.end());
    random.seed(seed);
  }
  size_t Below(size_t count) { return random() % count; }
  bool Once(size_t times) { return Below(times) == 0; }
  template <class T>
  const T& Of(const std::vector<T>& all) {
    return all[Below(all.size())];
  }

 private:
  std::mt19937 random;
};

}  // namespace fuzz
