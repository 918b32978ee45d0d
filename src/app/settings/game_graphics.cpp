#include "app/settings/game_graphics.h"

#include "app/settings/graphics_settings.h"
#include "engine/camera/camera.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/material.h"
#include "engine/scene/scene_object.h"

namespace app {

void GameGraphics::Configure(const engine::SceneObject& stage, bool hasSelfShadow, engine::Camera* camera) {
  const auto& tier = GraphicsSettings::Tier();
  if (!camera) camera = engine::Camera::Main();
  auto* const effects = camera ? &camera->Object().GetOrAdd<engine::CameraEffects>() : nullptr;
  if (effects) effects->bloom = tier.enablePostProcessing && tier.enableBloom;
  for (auto* const look : stage.GetAllInChildren<StageLook>()) look->Apply(effects);
  engine::GlobalShaderValues().Set("ENABLE_SELF_SHADOW", hasSelfShadow || tier.enableSelfShadow ? 1.f : 0.f);
}

}  // namespace app
