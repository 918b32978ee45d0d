#include "features/common/rewards/experience/progress_bar.h"

#include <gtest/gtest.h>

#include "engine/scene/build.h"
#include "ui/window_test.h"

namespace common {
namespace {

struct ProgressBarTest : ui::WindowTest {};

TEST_F(ProgressBarTest, BarSparklesOnlyWhenFull) {
  auto& bar = engine::Build<ProgressBar>();
  const auto& effect = engine::Part<engine::SceneObject>(bar, "effectRoot");
  const struct {
    float from, to;
    const char* percent;
    bool sparkles;
  } cases[] = {{0, 0.123456f, "12.34", false},
               {0.05f, 0.05f, "05.00", false},
               {-1, -1, "", false},
               {0.9f, 1.5f, "100.00", true}};
  for (const auto& c : cases) {
    const auto move = bar.Move(c.from, c.to);
    loop.StepUntil([&] { return move.IsDone(); });
    EXPECT_EQ(engine::Part<engine::Text>(bar, "percentageLabel").String(), c.percent);
    EXPECT_EQ(effect.IsActive(), c.sparkles) << c.percent;
  }
}

}  // namespace
}  // namespace common
