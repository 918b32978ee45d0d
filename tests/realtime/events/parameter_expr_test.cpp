/*
 * Checks how a parameter grows with the level.
 */
#include "realtime/events/parameter_expr.h"

#include <gtest/gtest.h>

namespace realtime {

TEST(ParameterExpr, GrowsTwiceAsFastAboveTheMaximum) {
  EXPECT_DOUBLE_EQ(ParameterExpr::Interpolate(0, 1, 30, 10, 68), 10);
  EXPECT_DOUBLE_EQ(ParameterExpr::Interpolate(30, 1, 30, 10, 68), 68);
  // Each level up to 30 adds (68 - 10) / 29 = 2, and each above adds 4: 68 + 10 * 4 = 108.
  EXPECT_DOUBLE_EQ(ParameterExpr::Interpolate(40, 1, 30, 10, 68), 108);
  EXPECT_DOUBLE_EQ(ParameterExpr::CalculateEquipmentStatus(40, 10, 68, 0.5), 54);
  EXPECT_DOUBLE_EQ(ParameterExpr::CalculateJobStatus(99, 1, 30, 10, 68), 68);
}

}  // namespace realtime
