#include "engine/task/task_owner.h"

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/rx/subject.h"
#include "engine/task/waits.h"
#include "support/expected_error.h"

namespace engine {
namespace {

struct TaskOwnerTest : testing::Test {
  struct Presenter : TaskOwner {};

  // Holds a lock for two frames; fails for negative values.
  Task<> Work(int value) {
    ++locks;
    const rx::Guard lock([this] { --locks; });
    co_await Frames(2);
    if (value < 0) throw InvalidOperation("negative");
    finished.push_back(value);
  }
  void Settle() {
    for (int frame = 0; frame < 3; ++frame) loop.Step();
  }

  int locks = 0;
  std::vector<int> finished;
  FrameLoop loop;
  rx::Subject<int> clicks;
  std::unique_ptr<Presenter> presenter = std::make_unique<Presenter>();
};

TEST_F(TaskOwnerTest, ClicksAreIgnoredWhileTheTaskRuns) {
  presenter->RunOn(clicks.Observe(), [this](int value) { return Work(value); });
  clicks.OnNext(1);
  clicks.OnNext(2);
  Settle();
  const support::ExpectedError error("negative");
  clicks.OnNext(-1);
  Settle();
  EXPECT_EQ(error.Count(), 1);
  clicks.OnNext(3);
  Settle();
  EXPECT_THAT(finished, testing::ElementsAre(1, 3));
  EXPECT_EQ(locks, 0);
}

TEST_F(TaskOwnerTest, DestroyingTheOwnerCancelsItsTasks) {
  presenter->Run(Work(1));
  presenter->RunOn(clicks.Observe(), [this] { return Work(2); });
  clicks.OnNext(0);
  EXPECT_EQ(locks, 2);
  presenter.reset();
  EXPECT_EQ(locks, 0);
  clicks.OnNext(0);
  Settle();
  EXPECT_THAT(finished, testing::IsEmpty());
}

TEST_F(TaskOwnerTest, ClickMayDestroyTheOwner) {
  presenter->RunOn(clicks.Observe(), [this] {
    presenter.reset();
    return Work(1);
  });
  clicks.OnNext(0);
  EXPECT_EQ(locks, 0);
}

TEST_F(TaskOwnerTest, ForgottenTasksCanBeCancelled) {
  Work(1).Forget();
  presenter->Run(Work(2));
  CancelForgottenTasks();
  Settle();
  EXPECT_THAT(finished, testing::ElementsAre(2));
  EXPECT_EQ(locks, 0);
}

TEST_F(TaskOwnerTest, MovedGuardReleasesOnce) {
  {
    rx::Guard first([this] { ++locks; });
    rx::Guard second = std::move(first);
    presenter->Subscriptions() << std::move(second);
  }
  EXPECT_EQ(locks, 0);
  presenter.reset();
  EXPECT_EQ(locks, 1);
}

TEST_F(TaskOwnerTest, AwaitingAnEmptyTaskThrows) { EXPECT_THROW(WhenAll(std::vector<Task<>>(1)).Get(), NullReference); }

}  // namespace
}  // namespace engine
