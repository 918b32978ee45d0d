/*
 * Checks a stable sort whose keys come from tasks that finish in different frames, stepping the
 * frame loop by hand.
 */
#include "app/collections/sort_async.h"

#include <gmock/gmock.h>

namespace app {
namespace {

engine::Task<int> Later(int key) {
  co_await engine::Frames(key % 3);  // so that the keys arrive out of order
  if (key < 0) throw std::runtime_error("no key");
  co_return key / 10;
}

TEST(SortAsync, KeepsTheOrderOfEqualKeys) {
  engine::FrameLoop loop;
  // The keys are 2, 1, 2, 0 and 1, so 12 stays before 10 and 21 before 20, although their keys
  // don't arrive in list order.
  const auto sorted = SortAsync(std::vector{21, 12, 20, 5, 10}, Later);
  EXPECT_FALSE(sorted.IsDone());
  loop.StepUntil([&] { return sorted.IsDone(); });
  EXPECT_THAT(sorted.Get(), testing::ElementsAre(5, 12, 10, 21, 20));

  const auto failed = SortAsync(std::vector{1, -3}, Later);
  loop.StepUntil([&] { return failed.IsDone(); });
  // A failing key task fails the whole sort, and its exception surfaces only in Get.
  EXPECT_THROW(failed.Get(), std::runtime_error);
  EXPECT_TRUE(SortAsync(std::vector<int>(), Later).Get().empty());
}

}  // namespace
}  // namespace app
