// Ways to throw shadows for a while: a battle's camera or a film asks for one by name. They stand in
// data/resources/Graphics/ShadowSettings.json, by the names of the members of engine::ShadowSettings.

#pragma once

#include <string_view>

namespace app {

struct ShadowPresets {
  // What is missing in the preset stays as the device's tier has it. An unknown name changes nothing.
  static void ApplyPreset(std::string_view name);
  // Back to what held before the first one.
  static void Reset();
};

}  // namespace app
