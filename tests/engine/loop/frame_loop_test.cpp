#include "engine/loop/frame_loop.h"

#include <gtest/gtest.h>

#include "engine/log.h"

namespace engine {
namespace {

TEST(FrameLoop, PhasesRunInOrder) {
  FrameLoop loop;
  std::string order;
  rx::CompositeDisposable owner;
  for (int phase = kPhases - 1; phase >= 0; --phase) {
    owner << loop.Every(static_cast<Phase>(phase), [&order, phase] { order += std::to_string(phase); });
  }
  loop.Post([&] { order += "posted "; });
  loop.Step(0.05);  // two fixed steps, and the rest of a half one
  EXPECT_EQ(order, "posted 0012345678");
  order.clear();
  loop.Step(0.01);
  EXPECT_EQ(order, "012345678");
}

TEST(FrameLoop, OnceRunsInTheSameFrameIfThePhaseIsAhead) {
  FrameLoop loop;
  uint64_t late = 0, early = 0;
  const auto asking = loop.Once(Phase::Update, [&] {
    loop.Once(Phase::EndOfFrame, [&] { late = loop.Time().frame; }).Forget();
    loop.Once(Phase::Input, [&] { early = loop.Time().frame; }).Forget();
  });
  loop.Step();
  loop.Step();
  EXPECT_EQ(late, 1u);
  EXPECT_EQ(early, 2u);
}

TEST(FrameLoop, TimeScaleAffectsGameTimeOnly) {
  FrameLoop loop;
  loop.SetTimeScale(0.5);
  std::string order;
  rx::CompositeDisposable owner;
  owner << loop.AfterSeconds(1, [&] { order += "game"; })
        << loop.AfterSeconds(1, [&] { order += "real "; }, Clock::Unscaled);
  const auto start = loop.Now();
  for (int i = 0; i < 8; ++i) loop.Step(0.25);
  EXPECT_EQ(order, "real game");
  EXPECT_EQ(loop.Now() - start, std::chrono::seconds(2));
}

TEST(FrameLoop, FailingCallbackDoesntStopTheOthers) {
  FrameLoop loop;
  const LogCapture log;
  int calls = 0;
  rx::CompositeDisposable owner;
  owner << loop.Every(Phase::Update, [] { throw std::runtime_error("broken view"); })
        << loop.Every(Phase::Update, [&] { ++calls; });
  loop.Step();
  loop.Step();
  EXPECT_EQ(calls, 2);
  EXPECT_EQ(log.Entries().size(), 2u);
}

}  // namespace
}  // namespace engine
