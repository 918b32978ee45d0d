#include "engine/tween/tween.h"

#include <gtest/gtest.h>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/random/random.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/tween/shake.h"

namespace engine {
namespace {

struct Tweens : testing::Test {
  FrameLoop loop;
  double value = -1;
  std::string told;

  Tween Count(double from, double to, double seconds) {
    return Tween::FromTo(from, to, seconds, [this](double v) { value = v; }).SetEase(Ease::Linear);
  }
  Property<double> Value() {
    return {[this] { return value; }, [this](double v) { value = v; }};
  }
  Tween::Hook Tell(char name) {
    return [this, name] { told += name; };
  }
  // Returns the value after each of several steps.
  std::vector<double> Steps(int count, double seconds) {
    std::vector<double> values;
    for (int i = 0; i < count; ++i) {
      loop.Step(seconds);
      values.push_back(std::round(value * 1000) / 1000);
    }
    return values;
  }
};
using Values = std::vector<double>;

TEST_F(Tweens, LastAsLongAsAWait) {
  const auto wait = [](double seconds) -> Task<> { co_await Seconds(seconds); };
  for (int frames = 1; frames < 100; frames += 7) {
    auto tween = Count(0, 1, frames / 60.0).Play();
    EXPECT_EQ(value, 0);  // applied at once to avoid flickering
    const auto waiting = wait(frames / 60.0);
    for (int i = 1; i < frames; ++i) loop.Step();
    EXPECT_FALSE(waiting.IsDone() || tween.IsComplete()) << frames;
    loop.Step();
    EXPECT_TRUE(waiting.IsDone() && tween.IsComplete()) << frames;
    EXPECT_EQ(value, 1);
  }
}

TEST_F(Tweens, Loop) {
  struct {
    LoopKind kind;
    Values values;
  } cases[] = {
      {LoopKind::Restart, {0.6, 0.2, 0.8, 0.4, 1}},
      {LoopKind::Yoyo, {0.6, 0.8, 0.2, 0.4, 1}},
      {LoopKind::Increment, {0.6, 1.2, 1.8, 2.4, 3}},
  };
  for (const auto& c : cases) {
    auto tween = Count(0, 1, 1).SetLoops(3, c.kind).OnLoop(Tell('l')).OnComplete(Tell('c')).Play();
    EXPECT_EQ(Steps(5, 0.6), c.values) << int(c.kind);
    EXPECT_EQ(tween.Duration(), 3);
  }
  EXPECT_EQ(told, "lllclllclllc");
}

TEST_F(Tweens, ReadTheirStartValueWhenTheyBegin) {
  value = 10;
  auto to = Tween::To(Value(), 20, 1).SetEase(Ease::Linear).SetDelay(1).Play();
  value = 16;
  EXPECT_EQ(Steps(3, 0.75), (Values{16, 18, 20}));
  to.Restart();
  EXPECT_EQ(value, 16);  // the value stays
  to.Kill();

  Tween::From(Value(), 0, 1).SetEase(Ease::Linear).SetDelay(1).Play();
  EXPECT_EQ(value, 0);  // applied before the delay is over
  EXPECT_EQ(Steps(3, 0.75), (Values{0, 8, 16}));
  Tween::By(Value(), 4, 1).SetEase(Ease::Linear).Play();
  EXPECT_EQ(Steps(2, 0.5), (Values{18, 20}));
}

TEST_F(Tweens, PauseRewindAndGoTo) {
  auto tween = Count(0, 1, 1).SetDelay(0.5);
  tween.OnStart(Tell('s')).OnPlay(Tell('p')).OnComplete(Tell('c')).OnRewind(Tell('r')).OnKill(Tell('k'));
  tween.Play();
  EXPECT_EQ(Steps(2, 0.5), (Values{0, 0.5}));
  tween.Pause();
  EXPECT_EQ(Steps(1, 0.5), (Values{0.5}));
  tween.Play();
  EXPECT_EQ(Steps(2, 0.5), (Values{1, 1}));
  EXPECT_EQ(told, "pspc");

  told = "";
  tween.Rewind();
  EXPECT_EQ(value, 0);
  EXPECT_FALSE(tween.IsPlaying());
  tween.GoTo(0.25);
  EXPECT_EQ(Steps(1, 0.5), (Values{0.25}));
  tween.GoTo(0.25, true);
  EXPECT_EQ(Steps(1, 0.5), (Values{0.75}));
  tween.Complete();
  EXPECT_EQ(value, 1);
  tween.Restart().Kill().Play();
  EXPECT_EQ(Steps(1, 1), (Values{0}));
  value = 7;
  tween.Restart().Complete();
  EXPECT_EQ(value, 7);
  EXPECT_EQ(told, "rspcpk");
}

TEST_F(Tweens, CompleteEndsAnEndlessTweenAfterItsLoop) {
  auto tween = Count(0, 1, 1).SetLoops(Tween::kEndless).Play();
  Steps(5, 0.7);
  EXPECT_TRUE(tween.IsPlaying());
  EXPECT_EQ(tween.Duration(), std::numeric_limits<double>::infinity());
  tween.Complete();
  EXPECT_EQ(value, 1);
  EXPECT_FALSE(tween.IsPlaying());
}

// Code that waits for a tween must not wait for ever if other code restarts, rewinds or kills it.
TEST_F(Tweens, InterruptingCompletesEarlierWaits) {
  struct {
    const char* name;
    std::function<void(Tween&)> takeOver;
  } cases[] = {
      {"restart", [](Tween& t) { t.Restart(); }},
      {"rewind", [](Tween& t) { t.Rewind(); }},
      {"kill", [](Tween& t) { t.Kill(); }},
      {"complete", [](Tween& t) { t.Complete(); }},
      {"skip", [](Tween& t) { t.GoTo(t.Duration()); }},
  };
  for (const auto& c : cases) {
    Tween tween = Count(0, 1, 1).Play();
    const auto wait = tween.Done();
    loop.Step(0.5);
    tween.Pause().Play();
    EXPECT_FALSE(wait.IsDone()) << c.name;
    c.takeOver(tween);
    EXPECT_TRUE(wait.IsDone()) << c.name;
    EXPECT_EQ(tween.Done().IsDone(), c.name != std::string("restart") && c.name != std::string("rewind")) << c.name;
  }
}

TEST_F(Tweens, SequencesAdvanceTheirMembers) {
  value = 0;
  auto sequence = Sequence();
  sequence.Append(Tween::To(Value(), 1, 1).SetEase(Ease::Linear))
      .AppendCallback(Tell('a'))
      .AppendInterval(1)
      .Append(Tween::To(Value(), 3, 1).SetEase(Ease::Linear))  // starts from the first one's end value
      .Join(Tween::Over(0.5, [this](double ratio) { told += ratio == 1 ? "j" : ""; }))
      .AppendCallback(Tell('b'));
  EXPECT_EQ(sequence.Duration(), 3);
  sequence.SetLoops(2).Play();
  EXPECT_EQ(Steps(6, 0.5), (Values{0.5, 1, 1, 1, 2, 0}));
  EXPECT_EQ(told, "ajb");
  EXPECT_EQ(Steps(1, 10), (Values{3}));  // members run in order, even within one long frame
  EXPECT_EQ(told, "ajbajb");
  sequence.Rewind();
  EXPECT_EQ(value, 0);
  EXPECT_EQ(told, "ajbajb");
}

TEST_F(Tweens, SequencesPlayBackwards) {
  value = 0;
  Sequence().Append(Count(0, 1, 1)).Append(Count(1, 5, 1)).SetLoops(2, LoopKind::Yoyo).Play();
  EXPECT_EQ(Steps(4, 0.75), (Values{0.75, 3, 4, 1}));
  EXPECT_EQ(Steps(2, 0.75), (Values{0.25, 0}));
}

TEST_F(Tweens, SequencesRefuseEndlessMembers) {
  EXPECT_THROW(Sequence().Append(Count(0, 1, 1).SetLoops(Tween::kEndless)), InvalidOperation);
}

TEST_F(Tweens, HooksMayMoveTheTween) {
  Sequence sequence;
  sequence.Append(Count(0, 1, 1)).AppendCallback([&] { sequence.Kill(); }).Append(Count(5, 6, 1)).Play();
  EXPECT_EQ(Steps(1, 3), (Values{1}));

  Tween again = Count(0, 1, 1);
  again.OnComplete([&] { again.OnComplete({}).Restart(); }).Play();
  EXPECT_EQ(Steps(3, 1), (Values{0, 1, 1}));
}

TEST_F(Tweens, UseTheSelectedClock) {
  double unscaled = 0, fixed = 0, byHand = 0;
  Count(0, 1, 1).Play();
  Tween::FromTo(0., 1., 1, [&](double v) { unscaled = v; })
      .SetEase(Ease::Linear)
      .SetUpdate(UpdateKind::Late, Clock::Unscaled)
      .Play();
  Tween::FromTo(0., 1., 1, [&](double v) { fixed = v; }).SetEase(Ease::Linear).SetUpdate(UpdateKind::Fixed).Play();
  auto manual = Tween::FromTo(0., 1., 1, [&](double v) { byHand = v; })
                    .SetEase(Ease::Linear)
                    .SetUpdate(UpdateKind::Manual)
                    .Play();
  loop.SetTimeScale(0.5);
  loop.Step(0.25);
  EXPECT_DOUBLE_EQ(value, 0.125);
  EXPECT_DOUBLE_EQ(unscaled, 0.25);
  EXPECT_DOUBLE_EQ(fixed, 0.12);
  EXPECT_EQ(byHand, 0);
  manual.Advance(0.5);
  EXPECT_EQ(byHand, 0.5);
  Tween::SetTimeScale(2);
  loop.Step(0.25);
  EXPECT_DOUBLE_EQ(value, 0.375);
}

TEST_F(Tweens, FailureStopsTheTween) {
  const LogCapture log;
  const auto fails = [](double ratio) {
    if (ratio > 0) throw std::runtime_error("no image");
  };
  Tween awaited = Tween::Over(1, fails).Play();
  const auto wait = awaited.Done();
  Tween::Over(1, fails).Play();
  loop.Step(0.5);
  loop.Step(0.5);
  EXPECT_THROW(wait.Get(), std::runtime_error);
  EXPECT_EQ(log.Entries().size(), 1u);
}

TEST_F(Tweens, EndWithTheirOwner) {
  rx::CompositeDisposable subscriptions;
  subscriptions << Count(0, 1, 1).SetLoops(Tween::kEndless).Play().Owned();
  loop.Step(0.5);
  subscriptions.Dispose();
  EXPECT_EQ(Steps(1, 0.25), (Values{0.5}));
}

TEST_F(Tweens, EndWithTheirTarget) {
  SceneObject& image = SceneObject::Make("image");
  const auto wait = Count(0, 1, 1).SetLoops(Tween::kEndless).SetTarget(image).Play().Done();
  EXPECT_EQ(Steps(1, 0.5), (Values{0.5}));
  image.Destroy();
  EXPECT_EQ(Steps(1, 0.25), (Values{0.5}));
  EXPECT_TRUE(wait.IsDone());
}

TEST_F(Tweens, ShakesAndPunchesEndWhereTheyBegan) {
  SharedRandom() = Random(7);  // a fixed seed, as some random shakes are weak
  glm::vec3 offset{9};
  float farthest = 0;
  const auto set = [&](const glm::vec3& value) {
    offset = value;
    farthest = std::max(farthest, std::abs(value.x));
  };
  for (auto tween : {Shake(1, {.strength = {2, 0, 0}}, set), Punch(1, {2, 0, 0}, 10, 1, set)}) {
    tween.Play();
    EXPECT_EQ(offset, glm::vec3(0));
    farthest = 0;
    for (int i = 0; i < 100; ++i) loop.Step(0.009);
    EXPECT_GT(farthest, 0.5f);
    EXPECT_LE(farthest, 2);
    loop.Step(0.2);
    EXPECT_EQ(offset, glm::vec3(0));
  }
}

TEST(Eases, LeadFromStartToEnd) {
  for (int ease = 0; ease < kEases; ++ease) {
    const Easing easing{.ease = static_cast<Ease>(ease), .curve = Curve::Linear()};
    const bool flashes = easing.ease >= Ease::Flash && easing.ease <= Ease::InOutFlash;
    EXPECT_NEAR(easing(0), easing.ease == Ease::AtOnce ? 1 : 0, 1e-9) << ease;
    EXPECT_NEAR(easing(1), flashes ? 0 : 1, 1e-9) << ease;
  }
}

TEST(Eases, HaveTheirShapes) {
  struct {
    Ease ease;
    double at, value;
  } cases[] = {
      {Ease::Unset, 0.5, 0.75},
      {Ease::InSine, 1.0 / 3, 1 - std::sqrt(0.75)},
      {Ease::OutQuad, 0.5, 0.75},
      {Ease::InOutCubic, 0.25, 0.0625},
      {Ease::InQuint, 0.5, 0.03125},
      {Ease::OutExpo, 0.5, 0.96875},
      {Ease::InCirc, 0.6, 0.2},
      {Ease::OutBack, 0.5, 1.0876975},
      {Ease::OutElastic, 0.5, 1.015625},
      {Ease::OutBounce, 1 / 2.75, 1},
      {Ease::OutBounce, 1.5 / 2.75, 0.75},
      {Ease::InOutBounce, 0.5, 0.5},
      {Ease::Flash, 0.25, 0.5},
      {Ease::Flash, 0.5, 1},
  };
  for (const auto& c : cases) EXPECT_NEAR((Easing{c.ease})(c.at), c.value, 1e-6) << int(c.ease) << " at " << c.at;
}

}  // namespace
}  // namespace engine
