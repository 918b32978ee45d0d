#include "engine/task/task.h"

#include <gtest/gtest.h>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/rx/sources.h"
#include "engine/rx/subject.h"
#include "engine/task/waits.h"
#include "support/expected_error.h"

namespace engine {
namespace {

struct Tasks : testing::Test {
  FrameLoop loop;
  std::string order;
};

// Records its name when it is released.
struct Guard {
  std::string& order;
  char name;
  ~Guard() { order += name; }
};

Task<int> AddLater(int a, int b, int frames) {
  co_await Frames(frames);
  co_return a + b;
}

TEST_F(Tasks, DontSuspendForCompletedWork) {
  const auto sum = AddLater(1, 2, 0);
  ASSERT_TRUE(sum.IsDone());
  EXPECT_EQ(sum.Get(), 3);
}

Task<int> Twice(Task<int> task) { co_return 2 * co_await task; }

TEST_F(Tasks, SeveralTasksMayAwaitTheSameOne) {
  const auto sum = AddLater(1, 2, 2);
  const auto a = Twice(sum), b = Twice(sum);
  loop.Step();
  EXPECT_FALSE(a.IsDone());
  loop.Step();
  EXPECT_EQ(a.Get() + b.Get(), 12);
}

Task<> HoldGuards(std::string& order, Wait::Begin until) {
  const Guard a{order, 'a'};
  const Guard b{order, 'b'};
  co_await Wait(std::move(until));
  order += "never";
}

Task<> Outer(std::string& order) {
  const Guard guard{order, 'o'};
  co_await HoldGuards(order, [](auto) { return rx::Disposable(); });
}

TEST_F(Tasks, ReleasingTheLastReferenceCancels) {
  {
    const auto task = Outer(order);
  }
  EXPECT_EQ(order, "bao");
}

Task<> DisposesItself(std::string& order, std::shared_ptr<Task<>> self) {
  const Guard guard{order, 'g'};
  co_await NextFrame();
  self->Dispose();
  order += "still running, ";
  co_await NextFrame();
  order += "never";
}

TEST_F(Tasks, DisposedByItselfEndsAtTheNextSuspension) {
  const auto self = std::make_shared<Task<>>();
  *self = DisposesItself(order, self);
  loop.Step();
  EXPECT_EQ(order, "still running, g");
  EXPECT_THROW(self->Get(), Cancelled);
  *self = {};
}

Task<> Fails() {
  co_await NextFrame();
  throw std::runtime_error("the shop is closed");
}

TEST_F(Tasks, UnobservedFailuresAreLogged) {
  const LogCapture log;
  rx::CompositeDisposable owner;
  owner << Fails().Owned();
  Fails().Forget();
  const auto watched = Fails();
  const auto awaiting = WhenAll({Fails(), watched});
  loop.Step();
  EXPECT_THROW(awaiting.Get(), std::runtime_error);
  EXPECT_EQ(log.Entries().size(), 2u);
}

TEST_F(Tasks, ForgottenTasksEndWithTheLoop) {
  auto own = std::make_unique<std::string>();
  {
    // The fixture's loop owns forgotten tasks until it ends.
    HoldGuards(*own, [](auto) { return rx::Disposable(); }).Forget();
  }
  EXPECT_EQ(*own, "");
  loop.~FrameLoop();
  new (&loop) FrameLoop;
  EXPECT_EQ(*own, "ba");
}

TEST_F(Tasks, AwaitValuesOfStreams) {
  rx::Subject<int> subject;
  const auto first = FirstOf(subject.Observe());
  const auto last = LastOf(subject.Observe());
  const auto nothing = FirstOf(rx::Empty<int>());
  subject.OnNext(1);
  EXPECT_EQ(first.Get(), 1);
  subject.OnNext(2);
  EXPECT_FALSE(last.IsDone());
  subject.OnCompleted();
  EXPECT_EQ(last.Get(), 2);
  EXPECT_THROW(nothing.Get(), InvalidOperation);
}

Task<> LoopWithoutWaiting(const bool& isOver) {
  while (!isOver) co_await Until([] { return true; });
}

TEST_F(Tasks, LoopWithoutWaitingDoesntBlockTheFrames) {
  const support::ExpectedError error("loops without waiting");
  bool isOver = false;
  const auto task = LoopWithoutWaiting(isOver);
  loop.Step();
  EXPECT_FALSE(task.IsDone());
  isOver = true;
  loop.Step();
  EXPECT_TRUE(task.IsDone());
}

TEST_F(Tasks, CancelledWaitUnsubscribes) {
  rx::Subject<int> subject;
  {
    const auto first = FirstOf(subject.Observe());
  }
  EXPECT_FALSE(subject.HasObservers());
}

TEST_F(Tasks, WhenAnyReturnsTheFirstCompleted) {
  rx::Subject<rx::Unit> other;
  const auto slow = Twice(AddLater(1, 1, 3));
  const auto any = WhenAny({EndOf(other.Observe()), EndOf(rx::Never<int>())});
  EXPECT_FALSE(any.IsDone());
  other.OnCompleted();
  EXPECT_EQ(any.Get(), 0u);
  EXPECT_TRUE(loop.StepUntil([&] { return slow.IsDone(); }));
  EXPECT_TRUE(WhenAny({EndOf(other.Observe())}).IsDone());  // a stream that had already completed counts, too
}

TEST_F(Tasks, WorkersReturnTheirResultToTheMainThread) {
  const auto main = std::this_thread::get_id();
  const auto work = OnWorker([main] { return std::this_thread::get_id() != main; });
  const auto failing = OnWorker([]() -> int { throw std::runtime_error("disk full"); });
  while (!work.IsDone() || !failing.IsDone()) loop.Step();
  EXPECT_TRUE(work.Get());
  EXPECT_THROW(failing.Get(), std::runtime_error);
}

TEST_F(Tasks, FromTaskStartsAnewForEachSubscriber) {
  int starts = 0;
  const auto stream = FromTask<int>([&] {
    ++starts;
    return AddLater(starts, 0, 1);
  });
  int heard = 0;
  stream.Subscribe([&](int v) { heard += v; }).Dispose();
  const auto second = stream.Subscribe([&](int v) { heard += v; });
  loop.Step();
  EXPECT_EQ(heard, 2);
}

}  // namespace
}  // namespace engine
