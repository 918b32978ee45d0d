#include "app/settings/graphics_settings.h"

#include <algorithm>

#include "app/save_data/save_data.h"
#include "app/settings/frame_rate.h"
#include "app/settings/screen_sleep.h"
#include "engine/device/device.h"
#include "engine/device/services.h"
#include "engine/effects/vfx_instance.h"
#include "engine/graphics/lighting.h"
#include "engine/log.h"
#include "engine/text/format.h"

namespace app {
namespace {

constexpr engine::ScreenSize kMaxResolutions[] = {{800, 480}, {1280, 768}, {1920, 1080}, {10000, 10000}};

template <class T>
T Saved(SaveDataKey key, T otherwise) {
  return SaveData::Instance().GetData(key, otherwise);
}

void ApplyShadows() {
  const TierSetting& tier = GraphicsSettings::Tier();
  auto& shadows = engine::SceneShadows();
  shadows.quality = tier.shadowType == ShadowType::RealtimeShadow ? engine::ShadowQuality(tier.shadowQuality)
                                                                  : engine::ShadowQuality::Disabled;
  shadows.resolution = tier.shadowResolution;
  shadows.cascades = tier.shadowCascades;
  shadows.cascade2Split = tier.shadowCascade2Split;
  shadows.cascade4Split = tier.shadowCascade4Split;
}

// Held while the player wants the screen to stay on.
struct Wish : Singleton<Wish, Lifetime::Process> {
  rx::SerialDisposable awake;
};

}  // namespace

int GraphicsSettings::CurrentTier() {
  const int tiers = static_cast<int>(GraphicsTiers().size());
  const int recommended = RecommendedTier(*engine::AppServices().device);
  return std::clamp(Saved(SaveDataKey::CurrentTier, recommended), 0, tiers - 1);
}
int GraphicsSettings::FrameRate() { return Saved(SaveDataKey::FrameRate, Tier().frameRate); }
int GraphicsSettings::Resolution() { return std::clamp(Saved(SaveDataKey::Resolution, Tier().resolution), 0, 3); }
EffectModes GraphicsSettings::EffectDisplayMode() { return Saved(SaveDataKey::EffectDisplayMode, EffectModes::All); }
bool GraphicsSettings::AutoSleeping() { return Saved(SaveDataKey::Configurations_Graphics_AutoSleeping, false); }

void GraphicsSettings::ChangeTier(int tier) {
  if (tier < 0 || tier >= static_cast<int>(GraphicsTiers().size()))
    return engine::LogWarning(engine::Format("Invalid tier selected {0}", tier));
  auto& saved = SaveData::Instance();
  if (tier != CurrentTier()) {
    saved.DeleteData(SaveDataKey::FrameRate);
    saved.DeleteData(SaveDataKey::Resolution);
  }
  saved.SetData(SaveDataKey::CurrentTier, tier);
  Apply();
}

void GraphicsSettings::ChangeFrameRate(int framesPerSecond) {
  SaveData::Instance().SetData(SaveDataKey::FrameRate, framesPerSecond);
  Apply();
}

void GraphicsSettings::ChangeResolution(int resolution) {
  SaveData::Instance().SetData(SaveDataKey::Resolution, resolution);
  Apply();
}

void GraphicsSettings::ChangeEffectMode(EffectModes mode) {
  SaveData::Instance().SetData(SaveDataKey::EffectDisplayMode, mode);
}

void GraphicsSettings::ChangeAutoSleeping(bool maySleep) {
  SaveData::Instance().SetData(SaveDataKey::Configurations_Graphics_AutoSleeping, maySleep);
  Apply();
}

void GraphicsSettings::Apply() {
  auto& screen = engine::AppServices().screen;
  SetFrameRate(FrameRate());
  screen.SetLimit(kMaxResolutions[Resolution()]);
  engine::SamplesPerPixel() = engine::AppServices().device->HasGpu() ? Tier().samples : 1;  // a processor pays for each
  ApplyShadows();
  engine::VfxInstance::SetLowSpecMode(Tier().vfxLowSpecMode);
  Wish::Instance().awake = AutoSleeping() ? rx::Disposable() : KeepScreenAwake();
}

}  // namespace app
