// The materials that a construction costs or that a side has.

#pragma once

#include <algorithm>

#include "features/gvg/war/rules/constants.h"

namespace gvg {

// Keeps six material counters and compares, spends and refunds them through one list of member
// pointers, so these operations cover the same kinds. Use subtracts without looking at the stock,
// so a caller that must not go below zero asks CanBuild first.
struct BuildingMaterial {
  int32_t lumber = 0, stone = 0, iron = 0, materialA = 0, materialB = 0, materialC = 0;

  bool operator==(const BuildingMaterial&) const = default;

  bool CanBuild(const BuildingMaterial& required) const {
    return std::ranges::all_of(kKinds, [&](auto kind) { return this->*kind >= required.*kind; });
  }
  // The amounts may become negative.
  void Use(const BuildingMaterial& required) {
    // Widened before the negation, because the negative of the lowest int32_t doesn't fit in 32
    // bits.
    for (const auto kind : kKinds) AddWrapping(this->*kind, -int64_t{required.*kind});
  }
  void Return(const BuildingMaterial& returned) {
    for (const auto kind : kKinds) AddWrapping(this->*kind, returned.*kind);
  }

  // A kind missing from this list would be free to build with and never be spent or refunded.
  static constexpr std::array kKinds{&BuildingMaterial::lumber,    &BuildingMaterial::stone,
                                     &BuildingMaterial::iron,      &BuildingMaterial::materialA,
                                     &BuildingMaterial::materialB, &BuildingMaterial::materialC};
};

}  // namespace gvg
