#include "app/settings/game_graphics.h"

#include "app/settings/graphics_settings.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/material.h"
#include "engine/scene/scene_object.h"

namespace app {

GameGraphics::GameGraphics() = default;
GameGraphics::~GameGraphics() = default;

void GameGraphics::Configure(const engine::SceneObject& stage, bool hasSelfShadow) {
  const auto& tier = GraphicsSettings::Tier();
  if (vfxCamera) vfxCamera->bloom = tier.enablePostProcessing && tier.enableBloom;
  for (auto* const look : stage.GetAllInChildren<StageLook>()) look->Apply(vfxCamera.Get());
  engine::GlobalShaderValues().Set("ENABLE_SELF_SHADOW", hasSelfShadow ? 1.f : 0.f);
}

}  // namespace app
