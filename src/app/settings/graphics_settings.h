// The graphics settings of this device: its tier, and the player's own choices that override the tier's.

#pragma once

#include "app/settings/graphics_tiers.h"

namespace app {

// Selects whose battle effects are shown.
enum class EffectModes { None, SelfOnly, All, EnemyOnly };

struct GraphicsSettings {
  static int CurrentTier();  // an index of GraphicsTiers()
  static const TierSetting& Tier() { return GraphicsTiers()[static_cast<size_t>(CurrentTier())]; }
  static int FrameRate();
  static int Resolution();  // 0 to 3; 3 is the display's own size
  static EffectModes EffectDisplayMode();
  // Tells whether the screen may sleep while the game runs, which the player chooses.
  static bool AutoSleeping();

  // The setters take effect at once. A new tier also resets the frame rate and the resolution to its own.
  static void ChangeTier(int tier);
  static void ChangeFrameRate(int framesPerSecond);
  static void ChangeResolution(int resolution);
  static void ChangeEffectMode(EffectModes mode);
  static void ChangeAutoSleeping(bool maySleep);

  // Applies the saved settings, at boot once the save data is loaded.
  static void Apply();
};

}  // namespace app
