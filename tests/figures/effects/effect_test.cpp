/*
 * Drives the effect service from a play request to the return of the pooled copy, then the
 * controllers, weapon glows, stage look, scrolling textures and particle callbacks around it. The
 * tests start effects through the fixture's shared Effect instance, advance time with loop.Step or
 * Wait, and then look at the copies, the active count or the scene pool. Copies are reused, so
 * several tests check that nothing from one playback reaches the next. The trigger numbers refer
 * to the life lengths that the fixture gives "fx".
 */
#include "assets/spawning_pool.h"
#include "figures/effects/particle_stop.h"
#include "figures/effects/stage_look.h"
#include "figures/effects/weapon_effect.h"
#include "figures/figure_test.h"
#include "figures/time/time_manager.h"

namespace figures {
namespace {

using app::EffectModes;
using app::GraphicsSettings;
using EffectTest = FigureTest;

TEST_F(EffectTest, NewPlaybackReplacesTheOldestCopy) {
  int stops = 0;
  for (int play = 0; play < 1000; ++play) {
    PlayingEffectController::Create(*effects.Play("fx", {.onStopped = [&](auto&) { ++stops; }}))
        ->SetFollow(effects.Object());
    loop.Step();
  }
  // Four copies are still active after 1000 plays, so the other 996 have already been stopped to
  // make room. Waiting a second lets the last four run out, which brings the callbacks to exactly
  // 1000: one per playback, whether it was replaced or finished.
  EXPECT_EQ(effects.ActiveCount("fx"), 4);
  Wait(1);
  EXPECT_EQ(stops, 1000);
  EXPECT_EQ(assets::SpawningPool::Scene().CacheCount(), 4);
  // A copy that has served many playbacks, each with its own controller, must not gather
  // components along the way.
  EXPECT_EQ(effects.Play("fx")->Object().Components().size(), 2u);
}

TEST_F(EffectTest, SettingsAndOriginatorFilterRejectEffects) {
  // A rejected request shows as a null result from Play. SelfOnly turns away just the effects that
  // aren't the player's, and EnemyOnly still lets the player's effects through.
  const struct {
    EffectModes mode;
    bool isPlayer, plays;
  } cases[] = {{EffectModes::None, true, false},
               {EffectModes::SelfOnly, true, true},
               {EffectModes::SelfOnly, false, false},
               {EffectModes::EnemyOnly, true, true}};
  for (const auto& c : cases) {
    GraphicsSettings::ChangeEffectMode(c.mode);
    EXPECT_EQ(effects.Play("fx", {.isPlayer = c.isPlayer}) != nullptr, c.plays) << int(c.mode);
  }
  // With the filter set to 3, a request that names no originator still passes while an explicit -1
  // is refused, so -1 can't stand for "no originator".
  effects.AllowOriginator(3);
  EXPECT_TRUE(effects.Play("fx", {.originator = 3}));
  EXPECT_TRUE(effects.Play("fx"));
  EXPECT_FALSE(effects.Play("fx", {.originator = -1}));
}

TEST_F(EffectTest, UnknownEffectOrTriggerIsLogged) {
  const support::ExpectedError noEffect("No Resource : smoke"), noTrigger("No Trigger : fx/9");
  EXPECT_FALSE(effects.Play("smoke"));
  EXPECT_FALSE(effects.Play("fx", {.trigger = 9}));
  EXPECT_EQ(effects.ActiveCount("fx"), 0);
  // The length is in frames: 30 is the fourth life length of the fixture, half a second at 60
  // frames a second.
  EXPECT_EQ(effects.GetTriggerLifeLength("fx", 3), 30);
}

TEST_F(EffectTest, HidingExcludesOtherGroups) {
  auto *plain = effects.Play("fx"), *spared = effects.Play("fx");
  auto* glow = effects.Play("fx", {.showFlag = EffectShowFlag::CutinView});
  // Hiding picks by show flag and then exempts the listed copies: plain is hidden, spared is on
  // the list, and glow carries another flag.
  effects.HideAll(EffectShowFlag::Default, std::array{spared});
  EXPECT_FALSE(plain->IsShown(0));
  EXPECT_TRUE(spared->IsShown(0));
  EXPECT_TRUE(glow->IsShown(0));
  effects.Stop(*plain);
  // The hidden state belongs to the playback, so a later one has to start visible.
  EXPECT_TRUE(effects.Play("fx")->IsShown(0));
}

TEST_F(EffectTest, OldControllerDoesntAffectTheCopysNextUser) {
  engine::VfxInstance* const copy = effects.Play("fx");
  const auto old = PlayingEffectController::Create(*copy);
  old->SetCustomPrefabParameter(engine::Color{1, 0, 0});
  old->SetCustomPrefabParameter(VfxTransformType::IgnoreRotateXZ, true);
  // Outlasts the one second of trigger 0, so the copy is back in the pool before the next play.
  Wait(1.1);

  // The checks below mean something only if the pool hands out the same copy again, hence the
  // assertion.
  ASSERT_EQ(effects.Play("fx"), copy);
  old->RequestStopTrigger();
  EXPECT_TRUE(copy->IsPlaying());
  EXPECT_EQ(copy->color, engine::kWhite);
  EXPECT_EQ(copy->rotationHandling, engine::VfxHandling::Complete);
}

TEST_F(EffectTest, SecondStopRequestSkipsTheEnding) {
  const auto effect = PlayingEffectController::Create(*effects.Play("fx", {.trigger = 1}), 1, 3);
  effect->RequestStopTrigger();
  EXPECT_TRUE(effect->Instance());
  // No frame passes between the two requests, so the ending can't have run out by itself. The
  // first request keeps the instance for its ending, and the second one releases it.
  effect->RequestStopTrigger();
  EXPECT_FALSE(effect->Instance());
}

TEST_F(EffectTest, CopyMayBeDestroyedWithItsModel) {
  engine::SceneObject& model = MakeModel();
  bool hasStopped = false;
  // Trigger 1 is endless, so the callback can come only from the loss of the model, not from the
  // effect running out.
  effects.Play("fx", {.trigger = 1, .onStopped = [&](auto&) { hasStopped = true; }})->Object().SetParent(&model);
  model.Destroy();
  loop.Step();
  EXPECT_TRUE(hasStopped);
  EXPECT_TRUE(effects.Play("fx"));
  // A count of 1 shows that the destroyed copy is no longer counted as active.
  EXPECT_EQ(effects.ActiveCount("fx"), 1);
}

TEST_F(EffectTest, CopyOnADisabledModelReturnsToThePool) {
  engine::SceneObject& model = MakeModel();
  effects.Play("fx", {.trigger = 1})->Object().SetParent(&model);
  model.SetActive(false);
  // The first copy was attached before the model was disabled, this one is attached afterwards.
  // Both must leave the model before it is destroyed, and the single cached copy at the end means
  // that the second play reused the first one.
  effects.Play("fx", {.trigger = 1})->Object().SetParent(&model);
  model.Destroy();
  loop.Step();
  EXPECT_EQ(effects.ActiveCount("fx"), 0);
  EXPECT_EQ(assets::SpawningPool::Scene().CacheCount(), 1);
  EXPECT_TRUE(effects.Play("fx"));
}

TEST_F(EffectTest, SceneChangeUnloadsEffects) {
  engine::SceneWorld::Current().Replace("battle");
  effects.LoadRequestBattleCommon();
  // Without this assertion the test could pass with an effect that had never been loaded.
  ASSERT_TRUE(effects.Play("400000003", {.trigger = 1}));
  engine::SceneWorld::Current().Replace("result");
  EXPECT_FALSE(effects.IsLoaded("400000003"));
  EXPECT_THAT(PlayingEffects(), testing::IsEmpty());
}

TEST_F(EffectTest, WeaponGlowsUntilItsHandleIsDestroyed) {
  effects.LoadRequestBattleCommon();
  engine::SceneObject& model = MakeModel({5, 0, 0});
  auto& points = *model.Get<CharacterEffectLocation>();
  EXPECT_FALSE(WeaponEffect::RequestWeaponEffect({app::Weapon::Sword, 0}, model, points));
  EXPECT_FALSE(WeaponEffect::RequestWeaponEffect({app::Weapon::AxeEx1, 1}, model, points));

  auto glow = WeaponEffect::RequestWeaponEffect({app::Weapon::Sword, 1, app::Weapon::TwinSword}, model, points);
  loop.Step();
  // One request with a second weapon type starts two copies. The size is asserted because the next
  // check indexes the list.
  ASSERT_EQ(PlayingEffects().size(), 2u);
  EXPECT_THAT(PlayingEffects()[0]->Object().Transform().Position() -
                  points.GetLocation(LocationType::Effect01).Transform().Position(),
              IsAt(0, 0, 0));
  // The handle owns the glow: releasing it stops both copies at once, without a step.
  glow.reset();
  EXPECT_THAT(PlayingEffects(), testing::IsEmpty());

  GraphicsSettings::ChangeEffectMode(EffectModes::EnemyOnly);
  EXPECT_FALSE(WeaponEffect::RequestWeaponEffect({app::Weapon::Sword, 1}, model, points));
}

TEST_F(EffectTest, StageLookRespectsTheGraphicsTier) {
  auto& camera = effects.Object().Add<engine::CameraEffects>();
  auto& stage = Make(R"({ "@components": [
    { "@type": "StagePostProcessSetting", "overrideBloom": true, "bloomRadius": 9, "overrideColorGrading": true },
    { "@type": "GameLightSettings", "lightSettings": { "ambientMode": "Flat", "ambientLightColor": [1, 0, 0] } } ] })");
  // Building the object is enough to apply the light settings, whereas the post-processing below
  // needs a call to Apply.
  EXPECT_EQ(engine::SceneLighting().ambientLight, (engine::Color{1, 0, 0}));
  for (const int tier : {0, 3}) {
    GraphicsSettings::ChangeTier(tier);
    stage.Get<StagePostProcessSetting>()->Apply(&camera);
    EXPECT_EQ(camera.bloom, tier == 3);
    EXPECT_EQ(camera.colorGrading, tier == 3);
    // On tier 0 the stage's overrides are ignored and the radius stays at 6; on tier 3 the 9 from
    // the layout is used.
    EXPECT_EQ(camera.bloomRadius, tier == 3 ? 9 : 6);
  }
}

TEST_F(EffectTest, TexturesScrollAtTheStagesSpeed) {
  auto& water = Make(R"({ "@type": "MeshRenderer", "@components": [{ "@type": "UvScroll", "speed": [1, 0] }] })");
  Wait(0.5);
  TimeManager::SetBattleStageScale(0);
  Wait(0.5);
  // The first half second at speed 1 moves the texture by 0.5. The second half adds nothing
  // because the stage's time scale is 0; otherwise the offset would be near 1.
  EXPECT_NEAR(water.Get<engine::Renderer>()->properties.Get<glm::vec4>("_MainTex_ST").z, 0.5, 0.02);
}

TEST_F(EffectTest, ParticleSystemEndNeedsTheCallbackAction) {
  int ends = 0;
  // The second layout has no stopAction, so subscribing to it logs this error and its end is never
  // reported. That leaves one end for two systems.
  const support::ExpectedError error("Set the stopAction");
  for (const char* layout :
       {R"({ "@type": "ParticleSystem", "stopAction": "Callback" })", R"({ "@type": "ParticleSystem" })"})
    subscriptions << OnParticleSystemStoppedAsObservable(Make(layout).Get<engine::ParticleSystem>())
                         .Subscribe([&](auto) { ++ends; });
  Wait(1.1);
  EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace figures
