#include "app/settings/graphics_tiers.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/device/device.h"
#include "engine/errors.h"
#include "engine/io/resources.h"

namespace app {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(TierSetting, name, resolution, samples, frameRate, avatarTextureSize,
                                                fieldNpcMaxNum, fieldFarClipDistance, shadowType, shadowQuality,
                                                shadowResolution, shadowCascades, shadowCascade2Split,
                                                shadowCascade4Split, enableSelfShadow, vfxLowSpecMode,
                                                enablePostProcessing, enableBloom, enableColorGrading, enableFootIK,
                                                enableLookAt, enableClothAnimation, enableFacialAnimation)

namespace {

std::vector<TierSetting> LoadTiers() {
  const auto asset = engine::LoadResource("Graphics/TierSettings");
  if (!asset) return std::vector<TierSetting>(4);
  try {
    return nlohmann::json::parse(asset->content).get<std::vector<TierSetting>>();
  } catch (const nlohmann::json::exception& problem) {
    throw engine::FormatError("Graphics/TierSettings: " + std::string(problem.what()));
  }
}

}  // namespace

const std::vector<TierSetting>& GraphicsTiers() {
  static const auto tiers = LoadTiers();
  return tiers;
}

int RecommendedTier(const engine::Device& device) {
  const auto has = [&](int megabytes, int processors) {
    return device.MemoryMegabytes() >= megabytes && device.ProcessorCount() >= processors;
  };
  const int tier = has(4096, 8) ? 3 : has(2048, 6) ? 2 : 0;
  constexpr int kStrongestWithoutGpu = 1;
  return device.HasGpu() ? tier : std::min(tier, kStrongestWithoutGpu);
}

}  // namespace app
