// Controls the character shader of all renderers of a model: tint, dissolve, fade, outline, emission and expression. It
// stores the materials' initial values to restore them.
//
// A material's number is the last digit of its name ("body2"). Dissolves and fades select materials by it.

#pragma once

#include <optional>

#include "engine/graphics/renderer.h"
#include "engine/task/task.h"
#include "engine/tween/tween.h"
#include "figures/models/character_kinds.h"
#include "figures/presets/material_effect_setting.h"

namespace figures {

class MeshRendererController : public engine::Component {
 public:
  static constexpr int kExpressionCount = 4;  // for the eyes, and for the mouth

  // Gives each renderer its own copy of the material.
  void AddRange(const std::vector<engine::Renderer*>& added);
  void Add(engine::Renderer& renderer) { AddRange({&renderer}); }

  void Show() { SetVisible(true); }
  void Hide() { SetVisible(false); }

  // ---- Tint. Black means none.
  void ChangeColorImmediate(const engine::Color& color);
  // Applies the colour for `time`, or with `isLerp` blends to it and back in that time each. Other tints are hidden
  // meanwhile. The returned tween is playing; awaiting it is optional.
  engine::Tween ChangeColor(const engine::Color& color, float time, bool isLerp);
  void FlashGradient(float time, const engine::Gradient& gradient);

  engine::Tween Dissolve(int materialNo, float duration);
  void Fade(int materialNo, float alpha);

  // ---- The glow of a character with a break gauge. It plays the gradient once and keeps its end.
  void SetupBrekerMaterialEffect(const engine::Gradient& gradient, float duration, bool isBreaked);
  void StopBreakerMaterialEffect();  // after a break; throws InvalidOperation without Setup
  void PlayBreakerMaterialEffect();  // after the recovery; throws like the one above
  void PauseDefaultBrekerMaterialEffect();
  void PauseCancelBrekerMaterialEffect();

  // ---- The look of an ailment. Null or the current one has no effect.
  void PlayMaterialEffect(const MaterialEffectSetting* setting);
  void StopMaterialEffects();
  bool IsPlayingMaterialEffect() const { return materialEffect.has_value(); }

  // ---- Emission, for materials that support it.
  void SetDefaultEmisstionParamater(float min, float max);
  // Blends from the default (rate 0) to these values (rate 1).
  void ChangeEmisstionParamater(float min, float max, float rate);
  void RestoreEmissionDefaults() { ChangeEmisstionParamater(0, 0, 0); }

  void RestoreMaterialAlpha();
  void RestoreMaterialEffectDefaults();  // restores tint, desaturation and outline
  void ResetMaterial();                  // restores all values and ends running tints and dissolves

  // Numbers without a pattern count as 0.
  void ChangeExpression(int eyes, int mouth);

  // Stops all running effects.
  void Release();

  engine::Setting<FaceType> faceType{this, "faceType", FaceType::NPC};

 private:
  struct Slot {
    engine::Weak<engine::Renderer> renderer;
    engine::MaterialPtr material;
    engine::ShaderValues defaults;
    bool isFirst;  // the renderer's first material; only that is tinted
    int number;
  };
  struct BreakerGlow {
    engine::Gradient gradient;
    float duration, time;
    bool isBreak, isPause = false;
  };

  void Update() override;
  void UpdateBreakerGlow(float seconds);
  void UpdateMaterialEffect(float seconds);
  bool IsGlowing() const { return breaker && !breaker->isBreak && !breaker->isPause; }
  engine::Color UnlessGlowing(const engine::Color& color) const;
  BreakerGlow& RequireBreaker();

  void SetVisible(bool visible);
  void SetOnFirstMaterials(std::string_view property, const engine::ShaderValues::Value& value);
  template <class T>
  void Restore(std::string_view property);
  void CompleteTimedEffect();

  std::vector<Slot> slots;
  engine::Tween timedEffect;  // a running tint or dissolve
  bool isOverridden = false;  // true during a timed tint
  std::optional<BreakerGlow> breaker;
  std::optional<MaterialEffectSetting> materialEffect;
  float materialEffectTime = 0;
  std::optional<std::pair<int, int>> expression;
};

}  // namespace figures
