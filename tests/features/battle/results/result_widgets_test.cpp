/*
 * Runs the counting number alone and follows its text from the first value to the last.
 */
#include <gmock/gmock.h>

#include "engine/scene/build.h"
#include "features/battle/results/widgets/count_up.h"
#include "ui/window_test.h"

namespace battle {
namespace {

struct ResultWidgets : ui::WindowTest {
  static std::string TextOf(engine::Component& view, const char* part) {
    return engine::Part<engine::Text>(view, part).String();
  }
};

TEST_F(ResultWidgets, CountUpEndsAtItsFinalNumber) {
  auto& count = engine::Build<CountUp>();
  count.Setup(10, 900);
  count.SetText();
  const auto running = count.Run();
  std::vector<int> shown;
  // The text is noted before the question whether the count is done, so the number of the final
  // step is in the list too.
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
