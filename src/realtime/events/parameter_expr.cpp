/*
 * Maps equipment and job levels to stats through one interpolation. Equipment grows from level 1
 * to 30 and keeps growing beyond; job levels are capped first, so they never reach the steeper
 * part.
 */
#include "realtime/events/parameter_expr.h"

#include <algorithm>

namespace realtime {

double ParameterExpr::CalculateEquipmentStatus(int32_t level, int32_t least, int32_t most, double rate) {
  return Interpolate(level, 1, GrowthLevelBoundary, static_cast<float>(least), static_cast<float>(most)) * rate;
}

float ParameterExpr::CalculateEquipmentStatus(int32_t level, float least, float most, float rate) {
  return static_cast<float>(Interpolate(level, 1, GrowthLevelBoundary, least, most)) * rate;
}

double ParameterExpr::CalculateJobStatus(uint32_t level, uint32_t leastLevel, uint32_t mostLevel, uint32_t least,
                                         uint32_t most) {
  return Interpolate(std::min(level, mostLevel), leastLevel, mostLevel, static_cast<float>(least),
                     static_cast<float>(most));
}

// From 100 at level 1 to 390 at level 30 the slope is 10: level 20 gives 290, level 40 gives 390 +
// 2 * 10 * 10 = 590, and level 0 stays at 100.
double ParameterExpr::Interpolate(double x, double xMin, double xMax, float yMin, float yMax) {
  const double slope = (yMax - yMin) / (xMax - xMin);
  if (x > xMax) return yMax + 2 * slope * (x - xMax);
  // std::clamp is undefined here if the values fall with the level.
  const double value = yMin + slope * (x - xMin);
  return value < yMin ? yMin : value > yMax ? yMax : value;
}

}  // namespace realtime
