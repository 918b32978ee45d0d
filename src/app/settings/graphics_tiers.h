// The four graphics qualities (tiers). data/resources/Graphics/TierSettings.json has their values, by the names of the
// members here.

#pragma once

#include <array>
#include <string>
#include <vector>

namespace engine {
class Device;
}

namespace app {

enum class ShadowType { None, MeshShadow, RealtimeShadow };

struct TierSetting {
  std::string name;
  int resolution = 3;  // index of kMaxResolutions in graphics_settings.cpp
  int samples = 1;     // for each pixel of a 3D scene
  int frameRate = 30;
  int avatarTextureSize = 256;
  int fieldNpcMaxNum = 4;  // other characters on the home field and in the guild
  float fieldFarClipDistance = 150;
  ShadowType shadowType = ShadowType::MeshShadow;
  // Of real-time shadows; see engine::ShadowSettings.
  int shadowQuality = 0, shadowResolution = 1, shadowCascades = 2;
  float shadowCascade2Split = 0.25f;
  std::array<float, 3> shadowCascade4Split{0.1f, 0.2f, 0.5f};
  bool enableSelfShadow = false;
  bool vfxLowSpecMode = false;
  bool enablePostProcessing = false;
  bool enableBloom = false;
  bool enableColorGrading = false;
  bool enableFootIK = false;
  bool enableLookAt = false;
  bool enableClothAnimation = false;
  bool enableFacialAnimation = false;

  bool EnableIK() const { return enableFootIK || enableLookAt || enableClothAnimation; }
};

// From the weakest to the strongest.
const std::vector<TierSetting>& GraphicsTiers();
// The index of the tier that suits a device. The second one is for fast machines without a GPU, and for players who
// choose it.
int RecommendedTier(const engine::Device& device);

}  // namespace app
