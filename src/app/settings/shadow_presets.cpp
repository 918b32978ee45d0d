#include "app/settings/shadow_presets.h"

#include <nlohmann/json.hpp>

#include "app/singleton.h"
#include "engine/errors.h"
#include "engine/graphics/lighting.h"
#include "engine/io/resources.h"

namespace app {
namespace {

struct Original : Singleton<Original, Lifetime::Process> {
  std::optional<engine::ShadowSettings> settings;
};

nlohmann::json LoadShadowPresets() {
  const auto asset = engine::LoadResource("Graphics/ShadowSettings");
  if (!asset) return nlohmann::json::array();
  try {
    return nlohmann::json::parse(asset->content);
  } catch (const nlohmann::json::exception& problem) {
    throw engine::FormatError("Graphics/ShadowSettings: " + std::string(problem.what()));
  }
}

const nlohmann::json* Find(std::string_view name) {
  static const auto presets = LoadShadowPresets();
  for (const auto& preset : presets)
    if (preset.value("name", "") == name) return &preset;
  return nullptr;
}

}  // namespace

void ShadowPresets::ApplyPreset(std::string_view name) {
  const auto preset = Find(name);
  if (!preset) return;
  auto& shadows = engine::SceneShadows();
  auto& original = Original::Instance().settings;
  if (!original) original = shadows;
  shadows = *original;
  shadows.distance = preset->value("distance", shadows.distance);
  shadows.nearPlaneOffset = preset->value("nearPlaneOffset", shadows.nearPlaneOffset);
  shadows.cascades = preset->value("cascades", shadows.cascades);
  shadows.cascade2Split = preset->value("cascade2Split", shadows.cascade2Split);
  shadows.cascade4Split = preset->value("cascade4Split", shadows.cascade4Split);
}

void ShadowPresets::Reset() {
  if (const auto before = std::exchange(Original::Instance().settings, {})) engine::SceneShadows() = *before;
}

}  // namespace app
