// Components with the light, fog, bloom and colour grading of a stage. They are on its settings object, and
// app::GameGraphics applies them.

#pragma once

#include "app/settings/game_graphics.h"
#include "engine/graphics/lighting.h"
#include "engine/scene/scene_object.h"
#include "figures/data/data_fields.h"

namespace figures {

struct LightSettings {
  engine::MaterialPtr skybox;
  engine::AmbientMode ambientMode = engine::AmbientMode::Skybox;
  float ambientIntensityMultiplier = 1;
  engine::Color ambientSkyColor = engine::kClear, ambientEquatorColor = engine::kClear,
                ambientGroundColor = engine::kClear, ambientLightColor = engine::kClear;
  bool fogEnabled = true;
  engine::Color fogColor = engine::kClear;
  engine::FogMode fogMode = engine::FogMode::Unset;
  float fogStartDistance = 0, fogEndDistance = 0, fogDensity = 0;

  // Applies the settings to the current scene. `sun` may be null.
  void Apply(engine::Light* sun) const;

  DATA_FIELDS(skybox, ambientMode, ambientIntensityMultiplier, ambientSkyColor, ambientEquatorColor, ambientGroundColor,
              ambientLightColor, fogEnabled, fogColor, fogMode, fogStartDistance, fogEndDistance, fogDensity)
};
void ReadValue(const engine::Layout& layout, std::optional<LightSettings>& settings);

// The sun is the first light on its object or below.
class GameLightSettings : public engine::Component, public app::StageLook {
 public:
  void Apply(engine::CameraEffects* camera = nullptr) override;

 private:
  void Created() override { Apply(); }

  engine::Setting<std::optional<LightSettings>> lightSettings{this, "lightSettings"};
};

class StagePostProcessSetting : public engine::Component, public app::StageLook {
 public:
  // Applies what the device's graphics tier allows.
  void Apply(engine::CameraEffects* camera) override;

 private:
  engine::Setting<bool> overrideBloom{this, "overrideBloom"};
  engine::Setting<float> bloomThreshold{this, "bloomThreshold", 1}, bloomIntensity{this, "bloomIntensity", 2.5f};
  engine::Setting<int> bloomIteration{this, "bloomIteration", 2}, bloomRadius{this, "bloomRadius", 6};
  engine::Setting<bool> overrideColorGrading{this, "overrideColorGrading"};
  engine::Setting<float> colorGradingH{this, "colorGradingH", 0}, colorGradingS{this, "colorGradingS", 1},
      colorGradingV{this, "colorGradingV", 1};
};

}  // namespace figures
