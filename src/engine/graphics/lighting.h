// The settings of light, fog, shadows, smooth edges and post-processing.

#pragma once

#include <array>

#include "engine/graphics/material.h"
#include "engine/scene/component.h"
#include "engine/scene/exposed.h"
#include "engine/ui/layout_values.h"

namespace engine {

class Light : public Component {
 public:
  Color color = kWhite;
  float intensity = 1;

 private:
  Exposed<Color> colorField{this, "color", color};
  Exposed<float> intensityField{this, "intensity", intensity};
};

enum class AmbientMode { Skybox = 0, Trilight = 1, Flat = 3, Custom = 4 };
enum class FogMode { Unset = 0, Linear, Exponential, ExponentialSquared };

struct RenderSettings {
  MaterialPtr skybox;
  Weak<Light> sun;
  AmbientMode ambientMode = AmbientMode::Skybox;
  float ambientIntensity = 1;
  Color ambientSky = kClear, ambientEquator = kClear, ambientGround = kClear, ambientLight = kClear;

  bool fog = false;
  FogMode fogMode = FogMode::Linear;
  Color fogColor{0.5f, 0.5f, 0.5f, 1};
  float fogStart = 0, fogEnd = 300, fogDensity = 0.01f;
};
// The current scene's settings.
RenderSettings& SceneLighting();

enum class ShadowQuality { Disabled = 0, HardOnly, All };

// Shadow mapping. The splits are the ends of the sharper cascades near the camera, in shares of the distance.
struct ShadowSettings {
  ShadowQuality quality = ShadowQuality::Disabled;
  int resolution = 1;  // of the maps, 0 to 3
  float distance = 300, nearPlaneOffset = 2;
  int cascades = 2;
  float cascade2Split = 0.25f;
  std::array<float, 3> cascade4Split{0.1f, 0.2f, 0.5f};
  bool operator==(const ShadowSettings&) const = default;
};

// The settings for all scenes.
ShadowSettings& SceneShadows();

// The samples that cameras take for each pixel, in all scenes. Several smooth the edges of models.
int& SamplesPerPixel();

// The post-processing of the camera on the same object.
class CameraEffects : public Component {
 public:
  // Colours above the threshold glow. Lit surfaces have at most 1, lights may have more.
  bool bloom = false;
  float bloomThreshold = 1, bloomIntensity = 2.5f;
  int bloomIteration = 2, bloomRadius = 6;  // number of blurs, and their radius in pixels of a picture 180 high

  bool colorGrading = false;
  float hue = 0, saturation = 1, brightness = 1;  // the hue is a rotation in degrees
};

}  // namespace engine
