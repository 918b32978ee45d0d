#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "engine/effects/particle_system.h"
#include "engine/effects/vfx_instance.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"

namespace engine {
namespace {

struct Effects : testing::Test {
  FrameLoop loop;
  int ends = 0;

  // A looping effect with an ending of half a second.
  VfxInstance& effect = Build<VfxInstance>(BuildOptions{.layout = Layout::Parse(R"({"lifeLengths": [-1, 30]})")});

  void Watch() {
    effect.OnStopped([this](VfxInstance&) { ++ends; });
  }
};

TEST_F(Effects, StopOnceAfterTheLastPart) {
  Watch();
  EXPECT_TRUE(effect.Play());
  EXPECT_FALSE(effect.KickTrigger(2));
  loop.Step(100);
  EXPECT_TRUE(effect.IsPlaying());
  EXPECT_TRUE(effect.KickTrigger(1));
  effect.playSpeed = 2;
  loop.Step(0.2);
  EXPECT_EQ(ends, 0);
  loop.Step(0.05);
  EXPECT_FALSE(effect.IsPlaying());
  loop.Step(1);
  EXPECT_EQ(ends, 1);
}

TEST_F(Effects, OnStoppedIsCalledForEveryEnd) {
  Watch();
  effect.Play();
  effect.Stop();
  EXPECT_EQ(ends, 0);  // called in the next frame
  loop.Step();
  EXPECT_EQ(ends, 1);

  Watch();
  effect.Play();
  effect.Object().SetActive(false);  // called at once, as an effect returned to a pool may soon be reused
  EXPECT_EQ(ends, 2);
  EXPECT_FALSE(effect.Play());
}

TEST_F(Effects, ExtendFromOneBindPointToTheOther) {
  auto& thread = Build<VfxInstance>(BuildOptions{.layout = Layout::Parse(R"({
    "lifeLengths": [-1], "senderBindPoints": ["from"], "receiverBindPoints": ["to"],
    "emitters": [{ "burst": 1, "life": 1 }, { "burst": 1, "life": 1, "position": [0, 0, 1] }] })")});
  auto &giver = SceneObject::Make("giver"), &taker = SceneObject::Make("taker");
  thread.senderBindPoints.front().target = giver;
  thread.receiverBindPoints.front().target = taker;
  thread.Play();
  for (const glm::vec3 place : {glm::vec3(3, 1, 0), glm::vec3(-2, 0, 8)}) {  // it follows both points
    giver.Transform().SetPosition({0, 1, 0});
    taker.Transform().SetPosition(place);
    std::vector<Particle> ends;
    thread.CollectParticles(ends);
    ASSERT_EQ(ends.size(), 2u);
    EXPECT_LT(glm::distance(ends[0].position, {0, 1, 0}), 1e-4f);
    EXPECT_LT(glm::distance(ends[1].position, place), 1e-4f);
  }
}

struct Ends : Component, ParticleStoppedHandler {
  int count = 0;
  void OnParticleSystemStopped() override { ++count; }
};

TEST_F(Effects, ParticleSystemNotifiesItsEnd) {
  auto& sparks = SceneObject::Make("sparks").Add<ParticleSystem>();
  const auto& ends = sparks.Object().Add<Ends>();
  EXPECT_TRUE(sparks.IsPlaying());
  loop.Step(1.1);
  EXPECT_FALSE(sparks.IsPlaying());
  EXPECT_EQ(ends.count, 0);
  sparks.stopAction = ParticleSystem::StopAction::Callback;
  sparks.Play();
  loop.Step(1.1);
  EXPECT_EQ(ends.count, 1);
}

TEST(Emitter, ThousandsOfThemDontFillTheMemory) {
  std::vector<Particle> particles;
  for (int i = 0; i < 1000; ++i) AddParticles(particles, Emitter{.burst = 1000}, {.time = 0.1, .length = 1});
  EXPECT_GT(particles.size(), 10'000);
  EXPECT_LT(particles.size(), 100'000);
}

}  // namespace
}  // namespace engine
