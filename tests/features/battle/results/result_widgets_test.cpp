#include <gmock/gmock.h>

#include "engine/scene/build.h"
#include "features/battle/results/widgets/count_up.h"
#include "features/common/rewards/experience/progress_bar.h"
#include "ui/window_test.h"

namespace battle {
namespace {

struct ResultWidgets : ui::WindowTest {
  static std::string TextOf(engine::Component& view, const char* part) {
    return engine::Part<engine::Text>(view, part).String();
  }
};

TEST_F(ResultWidgets, ABarStopsAtItsTargetAndSparklesOnlyWhenFull) {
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
    EXPECT_EQ(TextOf(bar, "percentageLabel"), c.percent);
    EXPECT_EQ(effect.IsActive(), c.sparkles) << c.percent;
  }
}

TEST_F(ResultWidgets, ACountRisesToItsFinalNumber) {
  auto& count = engine::Build<CountUp>();
  count.Setup(10, 900);
  count.SetText();
  const auto running = count.Run();
  std::vector<int> shown;
  loop.StepUntil([&] {
    shown.push_back(std::stoi(TextOf(count, "value")));
    return running.IsDone();
  });
  EXPECT_TRUE(std::ranges::is_sorted(shown));
  EXPECT_EQ(shown.front(), 10);
  EXPECT_THAT(shown, testing::Contains(testing::AllOf(testing::Gt(10), testing::Lt(900))));
  EXPECT_EQ(shown.back(), 900);
}

}  // namespace
}  // namespace battle
