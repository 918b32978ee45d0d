// Drives the character shader on all renderers of a model: tint, dissolve, fade, outline, emission and expression. It
// remembers each material's starting values, so every effect can be undone.
//
// A material's number is the last digit of its name ("body2"); dissolves and fades address materials by it.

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
  static constexpr int kExpressionCount = 4;  // of the eyes, and of the mouth

  // The renderers get materials of their own.
  void AddRange(const std::vector<engine::Renderer*>& added);
  void Add(engine::Renderer& renderer) { AddRange({&renderer}); }

  void Show() { SetVisible(true); }
  void Hide() { SetVisible(false); }

  // ---- tint. Black is none.
  void ChangeColorImmediate(const engine::Color& color);
  // Holds the colour for `time`, or with `isLerp` takes that time to reach it and again to return. No other tint is
  // shown meanwhile. The tween is playing; awaiting it is optional.
  engine::Tween ChangeColor(const engine::Color& color, float time, bool isLerp);
  void FlashGradient(float time, const engine::Gradient& gradient);

  engine::Tween Dissolve(int materialNo, float duration);
  void Fade(int materialNo, float alpha);

  // ---- the glow of a character that can be broken. It runs through the gradient and stays at its end.
  void SetupBrekerMaterialEffect(const engine::Gradient& gradient, float duration, bool isBreaked);
  void StopBreakerMaterialEffect();  // it is broken. InvalidOperation without a set-up
  void PlayBreakerMaterialEffect();  // it recovers. Likewise
  void PauseDefaultBrekerMaterialEffect();
  void PauseCancelBrekerMaterialEffect();

  // ---- the look of an ailment. Null, or the one that is playing, changes nothing.
  void PlayMaterialEffect(const MaterialEffectSetting* setting);
  void StopMaterialEffects();
  bool IsPlayingMaterialEffect() const { return materialEffect.has_value(); }

  // ---- emission, of materials that have it
  void SetDefaultEmisstionParamater(float min, float max);
  void ChangeEmisstionParamater(float min, float max, float rate);  // from the default (0) to these (1)
  void RestoreEmissionDefaults() { ChangeEmisstionParamater(0, 0, 0); }

  void RestoreMaterialAlpha();
  void RestoreMaterialEffectDefaults();  // tint, desaturation and outline
  void ResetMaterial();                  // all values; running tints and dissolves end

  // Numbers without a pattern count as 0.
  void ChangeExpression(int eyes, int mouth);

  // Stops what runs by itself.
  void Release();

  engine::Setting<FaceType> faceType{this, "faceType", FaceType::NPC};

 private:
  struct Slot {
    engine::Weak<engine::Renderer> renderer;
    engine::MaterialPtr material;
    engine::ShaderValues defaults;
    bool isFirst;  // of its renderer: only those are tinted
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
  engine::Tween timedEffect;  // a tint or a dissolve
  bool isOverridden = false;  // by a timed tint
  std::optional<BreakerGlow> breaker;
  std::optional<MaterialEffectSetting> materialEffect;
  float materialEffectTime = 0;
  std::optional<std::pair<int, int>> expression;
};

}  // namespace figures
