// Calculates how the stats of equipment and jobs grow with the level.

#pragma once

#include <cstdint>

namespace realtime {

struct ParameterExpr {
  static constexpr int32_t GrowthLevelBoundary = 30;

  static double CalculateEquipmentStatus(int32_t level, int32_t least, int32_t most, double rate);
  static float CalculateEquipmentStatus(int32_t level, float least, float most, float rate);
  static double CalculateJobStatus(uint32_t level, uint32_t leastLevel, uint32_t mostLevel, uint32_t least,
                                   uint32_t most);

  // Interpolates between (xMin, yMin) and (xMax, yMax). The result is constant below xMin, and rises twice as fast
  // above xMax.
  static double Interpolate(double x, double xMin, double xMax, float yMin, float yMax);
};

}  // namespace realtime
