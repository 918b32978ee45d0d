#include "ui/tweens/tween_composer.h"

#include <gtest/gtest.h>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"

namespace ui {
namespace {

// A tween that plays until the test ends it.
struct HandTween : ITween {
  explicit HandTween(float duration) : duration(duration) {}

  float Duration() const override { return duration; }
  bool IsPlaying() const override { return calls.ends_with('p'); }
  void Rewind() override { calls += 'r'; }
  void Pause() override { calls += '-'; }
  void Skip() override { calls += 's'; }
  engine::Task<> Play() override { return calls += 'p', play.GetTask(); }

  float duration;
  engine::TaskSource<> play;
  std::string calls;
};

TEST(TweenComposers, PlayAllInParallel) {
  engine::FrameLoop loop;
  const auto shorter = std::make_shared<HandTween>(0.3f), longer = std::make_shared<HandTween>(1.2f);
  TweenComposer both({shorter, nullptr, longer});
  EXPECT_FLOAT_EQ(both.Duration(), 1.2f);
  both.Rewind();
  both.Skip();
  EXPECT_FALSE(both.IsPlaying());
  const auto play = both.Play();
  EXPECT_TRUE(both.IsPlaying());
  longer->play.SetResult();
  EXPECT_FALSE(play.IsDone());
  shorter->play.SetResult();
  EXPECT_TRUE(play.IsDone());
  both.Pause();
  EXPECT_EQ(shorter->calls + longer->calls, "rsp-rsp-");
}

TEST(TweenComposers, WithoutTweensCompleteAtOnce) {
  engine::FrameLoop loop;
  for (const auto& tweens : {std::vector<ITweenPtr>{}, {FakeTween::Instance(), FakeTween::Instance()}}) {
    TweenComposer composer(tweens);
    EXPECT_EQ(composer.Duration(), 0);
    EXPECT_FALSE(composer.IsPlaying());
    EXPECT_TRUE(composer.Play().IsDone());
  }
}

TEST(TweenComposers, FailingTweenDoesntStopTheOthers) {
  engine::FrameLoop loop;
  const engine::LogCapture log;
  const auto bad = std::make_shared<HandTween>(1.f), good = std::make_shared<HandTween>(1.f);
  TweenComposer both({bad, good});
  const auto play = both.Play();
  bad->play.SetError(std::make_exception_ptr(std::runtime_error("no image")));
  EXPECT_FALSE(play.IsDone());
  good->play.SetResult();
  EXPECT_THROW(play.Get(), std::runtime_error);
  EXPECT_EQ(good->calls, "p");
}

}  // namespace
}  // namespace ui
