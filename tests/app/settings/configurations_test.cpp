/*
 * Checks that settings reach the engine's screen, shadow, camera and lighting state and that they
 * return after a restart. Some values are kept in the local save and others on the server, and the
 * configurations join both into one map of names and texts. Quality tiers set several engine
 * values at once, so the tests change the tier first and then look at what followed.
 */
#include "app/settings/configurations.h"

#include "app/app_test.h"
#include "app/settings/game_graphics.h"
#include "app/settings/graphics_settings.h"
#include "app/settings/screen_sleep.h"
#include "app/settings/shadow_presets.h"
#include "engine/camera/camera.h"
#include "engine/graphics/lighting.h"
#include "engine/log.h"
#include "engine/scene/build.h"
#include "puser/player.pb.h"

namespace app {
namespace {

class Settings : public AppTest {
 protected:
  engine::Screen& screen = engine::AppServices().screen;
};

TEST_F(Settings, AreRestoredAfterARestart) {
  const std::map<std::string, std::string> others = {{"Graphics_Quality", "Middle"},
                                                     {"Graphics_FrameRateLevel", "2"},
                                                     {"Graphics_ResolutionLevel", "3"},
                                                     {"Graphics_VfxDisplayPolicy", "DisableAll"},
                                                     {"Graphics_AutoSleeping", "On"}};
  const auto before = LoadConfigurations(nullptr);
  EXPECT_EQ(before.size(), 35u);
  auto changed = before;
  // Names listed above get their given text; of the rest, On becomes Off and anything else becomes
  // On.
  for (auto& [name, text] : changed) text = others.contains(name) ? others.at(name) : text == "On" ? "Off" : "On";

  ApplyConfigurations(changed);
  puser::Setting onServer;
  // The server's fields are found by name, so each name must be a uint32 field of puser::Setting
  // and each text a number.
  for (const auto& [field, value] : ServerConfigurations(changed))
    onServer.GetReflection()->SetUInt32(&onServer, onServer.GetDescriptor()->FindFieldByName(field), std::stoi(value));
  // Restart drops what is only in memory, so the local part has to be on disk by now.
  SaveData::Instance().SaveSync();
  Restart();
  EXPECT_EQ(LoadConfigurations(&onServer), changed);
}

TEST_F(Settings, QualitySetsFrameRateAndResolution) {
  screen.display = {2400, 1080};
  GraphicsSettings::ChangeFrameRate(15);
  EXPECT_EQ(screen.targetFrameRate, 15);
  GraphicsSettings::ChangeTier(0);
  // A new tier replaces the frame rate of 15 that was chosen separately.
  EXPECT_EQ(screen.targetFrameRate, GraphicsTiers()[0].frameRate);
  // The width becomes 1280 and the height follows: 1280 * 1080 / 2400 = 576.
  EXPECT_EQ(screen.size, (engine::ScreenSize{1280, 576})) << "smaller, in the same shape";
  GraphicsSettings::ChangeResolution(3);
  EXPECT_EQ(screen.size, screen.display);
  const engine::LogCapture log;
  GraphicsSettings::ChangeTier(4);
  // Tier 4 is refused and the tier chosen before stays.
  EXPECT_EQ(GraphicsSettings::CurrentTier(), 0);
}

TEST_F(Settings, DefaultQualityDependsOnTheDevice) {
  // The borders are at 4096 and 2048 MB, and 5 processors are too few whatever the memory. Without
  // a GPU, even the device that would get tier 3 gets tier 1.
  const struct {
    int megabytes, processors;
    bool hasGpu;
    int tier;
  } cases[] = {{4096, 8, true, 3}, {4095, 8, true, 2},  {2048, 6, true, 2}, {2047, 8, true, 0},
               {8192, 5, true, 0}, {4096, 8, false, 1}, {2047, 8, false, 0}};
  for (const auto& c : cases) {
    services.device->memoryMegabytes = c.megabytes;
    services.device->processorCount = c.processors;
    services.device->hasGpu = c.hasGpu;
    // No tier has been chosen in this test, so each call judges the device anew.
    EXPECT_EQ(GraphicsSettings::CurrentTier(), c.tier) << c.megabytes << " MB, " << c.processors;
  }
}

TEST_F(Settings, EdgesAreSmoothedOnlyByAGpu) {
  for (const bool hasGpu : {true, false}) {
    services.device->hasGpu = hasGpu;
    // Both rounds choose the same tier, so the GPU alone makes the difference.
    GraphicsSettings::ChangeTier(3);
    EXPECT_EQ(engine::SamplesPerPixel() > 1, hasGpu);
  }
}

struct Stage : engine::Component, StageLook {
  // The stage supplies its own bloom threshold, which Configure must hand to the camera.
  void Apply(engine::CameraEffects* camera) override { camera->bloomThreshold = 0.5f; }
};

TEST_F(Settings, QualitySelectsBloomAndShadows) {
  auto& shadows = engine::SceneShadows();
  auto& graphics = engine::Build<GameGraphics>();
  auto& camera = engine::SceneObject::Make("camera").Add<engine::Camera>();
  auto& effects = camera.Object().Add<engine::CameraEffects>();
  auto& stage = engine::SceneObject::Make("stage").Add<Stage>();
  // The high tier comes first, so the low one has to switch bloom and shadows off again and not
  // merely leave them off.
  for (const int tier : {3, 0}) {
    GraphicsSettings::ChangeTier(tier);
    graphics.Configure(stage.Object(), true);
    EXPECT_EQ(effects.bloom, tier == 3);
    EXPECT_EQ(shadows.quality != engine::ShadowQuality::Disabled, tier == 3);
  }
  EXPECT_EQ(effects.bloomThreshold, 0.5f);

  const auto before = shadows;
  // Presets are applied one after another without a reset, so a value set by one must not linger
  // in the next.
  for (const char* preset : {"Near", "Far", "unknown"}) ShadowPresets::ApplyPreset(preset);
  EXPECT_EQ(shadows.distance, 400);
  EXPECT_EQ(shadows.cascade2Split, before.cascade2Split) << "not what another preset says";
  ShadowPresets::Reset();
  // Reset restores every shadow value, including those that the presets changed.
  EXPECT_EQ(shadows, before);
}

TEST_F(Settings, ScreenStaysAwakeUntilTheLastGuardEnds) {
  GraphicsSettings::ChangeAutoSleeping(true);
  EXPECT_TRUE(screen.maySleep);
  const auto film = KeepScreenAwake();
  // The setting changes while the guard is active and must take effect when the guard ends: the
  // screen then stays awake because of the setting.
  GraphicsSettings::ChangeAutoSleeping(false);
  film.Dispose();
  // Disposing twice must count once. If the guards were miscounted, the screen might not be
  // allowed to sleep again at the end.
  film.Dispose();
  EXPECT_FALSE(screen.maySleep);
  GraphicsSettings::Apply();
  GraphicsSettings::ChangeAutoSleeping(true);
  EXPECT_TRUE(screen.maySleep);
}

}  // namespace
}  // namespace app
