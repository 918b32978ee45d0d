// Temporary shadow settings, which a battle's camera or a film selects by name. They are defined in
// data/resources/Graphics/ShadowSettings.json; the keys are the members of engine::ShadowSettings.

#pragma once

#include <string_view>

namespace app {

struct ShadowPresets {
  // Settings that the preset lacks stay as the device's tier defines them. An unknown name changes nothing.
  static void ApplyPreset(std::string_view name);
  // Restores the settings from before the first preset.
  static void Reset();
};

}  // namespace app
