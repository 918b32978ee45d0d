#include "engine/task/async_lock.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"

namespace engine {

Task<> Work(AsyncLock& lock, std::vector<std::string>& diary, std::string name) {
  const auto hold = co_await lock.LockAsync();
  diary.push_back(name + " begins");
  co_await NextFrame();
  diary.push_back(name + " ends");
}

TEST(AsyncLock, AdmitsOneTaskAtATimeInOrder) {
  FrameLoop loop;
  AsyncLock lock;
  std::vector<std::string> diary;
  const auto first = Work(lock, diary, "first");
  auto second = Work(lock, diary, "second");
  const auto third = Work(lock, diary, "third");
  second.Dispose();
  EXPECT_TRUE(loop.StepUntil([&] { return third.IsDone(); }, 10));
  EXPECT_THAT(diary, testing::ElementsAre("first begins", "first ends", "third begins", "third ends"));

  const auto holder = Work(lock, diary, "holder");
  const auto next = Work(lock, diary, "next");
  holder.Dispose();
  EXPECT_EQ(diary.back(), "next begins");
}

}  // namespace engine
