// What this device draws: its tier, and the player's own choices over it. They are kept in the save data.

#pragma once

#include "app/settings/graphics_tiers.h"

namespace app {

// Whose battle effects are shown.
enum class EffectModes { None, SelfOnly, All, EnemyOnly };

struct GraphicsSettings {
  static int CurrentTier();  // an index of GraphicsTiers()
  static const TierSetting& Tier() { return GraphicsTiers()[static_cast<size_t>(CurrentTier())]; }
  static int FrameRate();
  static int Resolution();  // 0 to 3, the display's own size
  static EffectModes EffectDisplayMode();
  // Unless the player wants it to, the screen does not sleep while the game runs.
  static bool AutoSleeping();

  // These take effect at once. Another tier brings its own frame rate and resolution.
  static void ChangeTier(int tier);
  static void ChangeFrameRate(int framesPerSecond);
  static void ChangeResolution(int resolution);
  static void ChangeEffectMode(EffectModes mode);
  static void ChangeAutoSleeping(bool maySleep);

  // At boot, once the save data is loaded.
  static void Apply();
};

}  // namespace app
