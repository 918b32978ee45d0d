/*
 * Writes a stage's look into the scene's render settings and the camera's effects. The light
 * component applies itself on creation and needs no camera; the post-processing component does
 * nothing without one and lets the graphics tier limit what it sets.
 */
#include "figures/effects/stage_look.h"

#include "app/settings/graphics_settings.h"

namespace figures {

void LightSettings::Apply(engine::Light* sun) const {
  engine::RenderSettings& scene = engine::SceneLighting();
  scene.skybox = skybox;
  scene.sun = sun;
  scene.ambientMode = ambientMode;
  // Only the chosen mode's values are written; those of the other modes stay as they were.
  if (ambientMode == engine::AmbientMode::Flat) scene.ambientLight = ambientLightColor;
  if (ambientMode == engine::AmbientMode::Skybox) scene.ambientIntensity = ambientIntensityMultiplier;
  if (ambientMode == engine::AmbientMode::Trilight) {
    scene.ambientSky = ambientSkyColor;
    scene.ambientEquator = ambientEquatorColor;
    scene.ambientGround = ambientGroundColor;
  }
  scene.fog = fogEnabled;
  scene.fogMode = fogMode;
  scene.fogColor = fogColor;
  scene.fogStart = fogStartDistance;
  scene.fogEnd = fogEndDistance;
  scene.fogDensity = fogDensity;
}

void ReadValue(const engine::Layout& layout, std::optional<LightSettings>& settings) {
  layout.Read(settings.emplace());
}

void GameLightSettings::Apply(engine::CameraEffects*) {
  // Without settings, the scene's lighting stays as it is.
  if (const auto& settings = lightSettings.Get()) settings->Apply(Object().GetInChildren<engine::Light>());
}

void StagePostProcessSetting::Apply(engine::CameraEffects* camera) {
  if (!camera) return;
  const app::TierSetting& tier = app::GraphicsSettings::Tier();
  // Both switches are written before the return below, so a tier without post-processing turns off
  // what was on. Bloom needs no override: without one it runs with the camera's present values,
  // while colour grading stays off.
  camera->bloom = tier.enablePostProcessing && tier.enableBloom;
  camera->colorGrading = tier.enablePostProcessing && tier.enableColorGrading && overrideColorGrading;
  if (!tier.enablePostProcessing) return;
  if (overrideBloom) {
    camera->bloomThreshold = bloomThreshold;
    camera->bloomIntensity = bloomIntensity;
    camera->bloomIteration = bloomIteration;
    camera->bloomRadius = bloomRadius;
  }
  if (overrideColorGrading) {
    camera->hue = colorGradingH;
    camera->saturation = colorGradingS;
    camera->brightness = colorGradingV;
  }
}

}  // namespace figures
