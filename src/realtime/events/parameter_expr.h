// How the values of equipment and jobs grow with their level.

#pragma once

#include <cstdint>

namespace realtime {

struct ParameterExpr {
  static constexpr int32_t GrowthLevelBoundary = 30;

  static double CalculateEquipmentStatus(int32_t level, int32_t least, int32_t most, double rate);
  static float CalculateEquipmentStatus(int32_t level, float least, float most, float rate);
  static double CalculateJobStatus(uint32_t level, uint32_t leastLevel, uint32_t mostLevel, uint32_t least,
                                   uint32_t most);

  // A straight line from (xMin, yMin) to (xMax, yMax): flat before it, twice as steep after it.
  static double Interpolate(double x, double xMin, double xMax, float yMin, float yMax);
};

}  // namespace realtime
