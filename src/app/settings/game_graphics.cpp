#include "app/settings/game_graphics.h"

#include "app/settings/graphics_settings.h"
#include "engine/camera/camera.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/material.h"
#include "engine/scene/scene_object.h"

namespace app {

GameGraphics::GameGraphics() = default;
GameGraphics::~GameGraphics() = default;

void GameGraphics::Configure(const engine::SceneObject& stage, bool hasSelfShadow) {
  const auto& tier = GraphicsSettings::Tier();
  engine::Camera* const main = vfxCamera ? nullptr : engine::Camera::Main();
  auto* const effects = main ? &main->Object().GetOrAdd<engine::CameraEffects>() : vfxCamera.Get();
  if (effects) effects->bloom = tier.enablePostProcessing && tier.enableBloom;
  for (auto* const look : stage.GetAllInChildren<StageLook>()) look->Apply(effects);
  engine::GlobalShaderValues().Set("ENABLE_SELF_SHADOW", hasSelfShadow || tier.enableSelfShadow ? 1.f : 0.f);
}

}  // namespace app
