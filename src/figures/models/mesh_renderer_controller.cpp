/*
 * Writes shader values into a model's materials and can put the stored ones back. AddRange records
 * each material in a slot with a copy of its values; tints, fades and restores walk the slots and
 * skip materials whose stored values lack the property. Several sources compete for the tint: a
 * timed tint holds back the per-frame ones through isOverridden, and the breaker glow replaces the
 * colours of material effects and ChangeColorImmediate. Timed tints and dissolves share one tween,
 * so starting one completes the other.
 */
#include "figures/models/mesh_renderer_controller.h"

#include "engine/errors.h"
#include "figures/presets/avatar_presets.h"
#include "figures/time/time_manager.h"

namespace figures {

using engine::Color;
using engine::Tween;

namespace {

constexpr std::string_view kTint = "_Color", kDesaturation = "_Desaturation", kDissolution = "_DissolutionLevel",
                           kAlpha = "_Alpha", kOutlineColor = "_OutlineColor", kOutlineWidth = "_OutlineWidth",
                           kEmissionMin = "_EmissionMin", kEmissionMax = "_EmissionMax";

// Drops everything from the first space on, then reads the last digit: "body2 (Instance)" gives 2,
// "body12" also gives 2, and "body" gives -1.
int MaterialNumber(std::string_view name) {
  name = name.substr(0, name.find(' '));
  return !name.empty() && name.back() >= '0' && name.back() <= '9' ? name.back() - '0' : -1;
}

bool IsEmissive(const engine::ShaderValues& values) { return values.Has(kEmissionMin) && values.Has(kEmissionMax); }

// A material only contains values that differ from the shader's defaults.
void AddShaderDefaults(engine::Material& material) {
  if (material.shader.find("Character") == std::string::npos) return;
  const std::pair<std::string_view, engine::ShaderValues::Value> defaults[] = {
      {kTint, engine::kBlack},         {kDesaturation, 0.f}, {kDissolution, 0.f}, {kAlpha, 1.f},
      {kOutlineColor, engine::kBlack}, {kOutlineWidth, 0.f}};
  for (const auto& [property, value] : defaults) {
    // Slots are filtered by the values their material has, so without these entries an effect
    // would skip a material that left, say, _Alpha at its default.
    if (!material.Has(property)) material.Set(property, value);
  }
}

}  // namespace

void MeshRendererController::AddRange(const std::vector<engine::Renderer*>& added) {
  for (engine::Renderer* const renderer : added) {
    for (const engine::MaterialPtr& material : renderer->Materials()) {
      if (!material) continue;
      AddShaderDefaults(*material);
      const bool isFirst = material == renderer->Materials().front();
      slots.push_back({renderer, material, *material, isFirst, MaterialNumber(material->name)});
    }
  }
  // Forgets the last expression, so that the next ChangeExpression also reaches the new materials,
  // even with unchanged numbers.
  expression.reset();
}

void MeshRendererController::SetVisible(bool visible) {
  for (const Slot& slot : slots) {
    if (slot.renderer) slot.renderer->SetEnabled(visible);
  }
}

void MeshRendererController::SetOnFirstMaterials(std::string_view property, const engine::ShaderValues::Value& value) {
  for (const Slot& slot : slots) {
    if (slot.isFirst && slot.defaults.Has(property)) slot.material->Set(property, value);
  }
}

template <class T>
void MeshRendererController::Restore(std::string_view property) {
  for (const Slot& slot : slots) {
    if (slot.defaults.Has(property)) slot.material->Set(property, slot.defaults.Get<T>(property));
  }
}

void MeshRendererController::CompleteTimedEffect() {
  // Empties the member before completing, so the handlers run with no tween registered.
  // ChangeColor's handler then puts the tint back and clears isOverridden.
  if (Tween running = std::exchange(timedEffect, {}); running && running.IsPlaying()) running.Complete();
}

void MeshRendererController::ChangeColorImmediate(const Color& color) {
  SetOnFirstMaterials(kTint, UnlessGlowing(color));
}

Tween MeshRendererController::ChangeColor(const Color& color, float time, bool isLerp) {
  // Must come before the tint is read below: otherwise `before` could be a half-blended colour,
  // which the end of this tint would then leave in place.
  CompleteTimedEffect();
  isOverridden = true;
  const Color before = isLerp && !slots.empty() ? slots.front().material->Get<Color>(kTint) : engine::kBlack;
  // Without isLerp both ends are the same colour, so the tint holds for `time` and then turns
  // black. With it, two Yoyo loops of 0.2 seconds blend there and back in 0.4.
  timedEffect = Tween::FromTo(isLerp ? before : color, color, time,
                              [this](const Color& tint) { SetOnFirstMaterials(kTint, tint); });
  if (isLerp) timedEffect.SetLoops(2, engine::LoopKind::Yoyo);
  timedEffect.OnComplete([this, before] {
    SetOnFirstMaterials(kTint, before);
    isOverridden = false;
  });
  return timedEffect.SetTarget(this).Play();
}

void MeshRendererController::FlashGradient(float time, const engine::Gradient& gradient) {
  if (!isOverridden && time >= 0) ChangeColorImmediate(gradient.Evaluate(time));
}

Tween MeshRendererController::Dissolve(int materialNo, float duration) {
  CompleteTimedEffect();
  std::vector<std::pair<engine::MaterialPtr, float>> starts;
  for (const Slot& slot : slots) {
    if (slot.number == materialNo && slot.defaults.Has(kDissolution))
      starts.emplace_back(slot.material, slot.material->Get<float>(kDissolution));
  }
  // Each material starts from its present level: from 0.4, half the way gives 0.7. With no
  // matching material the duration is 0, so a caller that awaits the tween isn't held up.
  timedEffect = Tween::Over(starts.empty() ? 0 : duration, [starts](double ratio) {
    for (const auto& [material, from] : starts) material->Set(kDissolution, engine::Mix(from, 1.f, ratio));
  });
  return timedEffect.SetTarget(this).Play();
}

void MeshRendererController::Fade(int materialNo, float alpha) {
  for (const Slot& slot : slots) {
    if (slot.number == materialNo && slot.defaults.Has(kAlpha)) slot.material->Set(kAlpha, alpha);
  }
}

Color MeshRendererController::UnlessGlowing(const Color& color) const {
  return IsGlowing() ? breaker->gradient.Evaluate(breaker->time) : color;
}

MeshRendererController::BreakerGlow& MeshRendererController::RequireBreaker() {
  if (!breaker) throw engine::InvalidOperation("Not setup breaker.");
  return *breaker;
}

void MeshRendererController::SetupBrekerMaterialEffect(const engine::Gradient& gradient, float duration,
                                                       bool isBreaked) {
  // The time starts at the end, so an unbroken character shows the final glow at once.
  // PauseCancelBrekerMaterialEffect rewinds it to play from the start.
  breaker = BreakerGlow{gradient, duration, duration, isBreaked};
}

void MeshRendererController::StopBreakerMaterialEffect() {
  // Set before restoring: while the glow counts as active, UnlessGlowing would write its colour
  // instead of the stored tint.
  RequireBreaker().isBreak = true;
  RestoreMaterialEffectDefaults();
}

void MeshRendererController::PlayBreakerMaterialEffect() {
  if (std::exchange(RequireBreaker().isBreak, false)) PauseCancelBrekerMaterialEffect();
}

void MeshRendererController::PauseDefaultBrekerMaterialEffect() {
  if (breaker) breaker->isPause = true;
  RestoreMaterialEffectDefaults();
}

void MeshRendererController::PauseCancelBrekerMaterialEffect() {
  if (!breaker) return;
  breaker->isPause = false;
  breaker->time = 0;
}

void MeshRendererController::PlayMaterialEffect(const MaterialEffectSetting* setting) {
  // An effect with the same name keeps its progress. A different one restores the values first,
  // since it may not drive the same ones and leftovers would stay visible.
  if (!setting || (materialEffect && materialEffect->name == setting->name)) return;
  if (materialEffect) RestoreMaterialEffectDefaults();
  materialEffect = *setting;
  materialEffectTime = 0;
}

void MeshRendererController::StopMaterialEffects() {
  materialEffect.reset();
  RestoreMaterialEffectDefaults();
}

void MeshRendererController::Update() {
  if (IsGlowing()) UpdateBreakerGlow(TimeManager::DeltaTime());
  if (materialEffect && materialEffect->duration > 0) UpdateMaterialEffect(TimeManager::DeltaTime());
}

void MeshRendererController::UpdateBreakerGlow(float seconds) {
  breaker->time = std::min(breaker->time + seconds, breaker->duration);
  FlashGradient(breaker->time, breaker->gradient);
}

void MeshRendererController::UpdateMaterialEffect(float seconds) {
  const MaterialEffectSetting& effect = *materialEffect;
  // Wraps round to loop: with a duration of 2, 1.9 plus 0.2 seconds gives 0.1 and a progress of
  // 0.05. The time also runs on during a timed tint, so the effect keeps its phase.
  materialEffectTime = std::fmod(materialEffectTime + seconds, effect.duration);
  if (isOverridden) return;
  const float progress = materialEffectTime / effect.duration;
  const auto setFromCurve = [&](std::string_view property, const engine::Curve& curve) {
    if (!curve.Keys().empty()) SetOnFirstMaterials(property, curve.Evaluate(progress));
  };
  if (effect.colorEnable) {
    FlashGradient(progress, effect.flashColorGradient);
    setFromCurve(kDesaturation, effect.desaturation);
  }
  if (effect.outlineEnable) {
    SetOnFirstMaterials(kOutlineColor, effect.outlineColorGradient.Evaluate(progress));
    setFromCurve(kOutlineWidth, effect.outlineWidth);
  }
}

void MeshRendererController::SetDefaultEmisstionParamater(float min, float max) {
  for (Slot& slot : slots) {
    if (!IsEmissive(slot.defaults)) continue;
    // Changes the stored values too, so later restores return to these and not to the material's
    // first ones.
    slot.defaults.Set(kEmissionMin, min);
    slot.defaults.Set(kEmissionMax, max);
  }
  RestoreEmissionDefaults();
}

void MeshRendererController::ChangeEmisstionParamater(float min, float max, float rate) {
  for (const Slot& slot : slots) {
    if (!IsEmissive(slot.defaults)) continue;
    // Blends from the stored value, not the present one, so repeated calls don't add up: a default
    // of 0.2, a target of 1 and a rate of 0.5 give 0.6 each time.
    slot.material->Set(kEmissionMin, engine::Mix(slot.defaults.Get<float>(kEmissionMin), min, rate));
    slot.material->Set(kEmissionMax, engine::Mix(slot.defaults.Get<float>(kEmissionMax), max, rate));
  }
}

void MeshRendererController::RestoreMaterialAlpha() { Restore<float>(kAlpha); }

void MeshRendererController::RestoreMaterialEffectDefaults() {
  for (const Slot& slot : slots) {
    if (slot.defaults.Has(kTint)) slot.material->Set(kTint, UnlessGlowing(slot.defaults.Get<Color>(kTint)));
  }
  Restore<float>(kDesaturation);
  Restore<Color>(kOutlineColor);
  Restore<float>(kOutlineWidth);
}

void MeshRendererController::ResetMaterial() {
  // Comes first, as a tween left running would overwrite the restored values in later frames.
  CompleteTimedEffect();
  RestoreMaterialEffectDefaults();
  Restore<float>(kDissolution);
  RestoreMaterialAlpha();
  RestoreEmissionDefaults();
}

void MeshRendererController::ChangeExpression(int eyes, int mouth) {
  // With four expressions, 7 and 2 become 0 and 2. `expression` is empty at first, so the first
  // call writes the offsets even for 0 and 0.
  const auto valid = [](int number) { return number >= 0 && number < kExpressionCount ? number : 0; };
  const std::pair next(valid(eyes), valid(mouth));
  if (std::exchange(expression, next) == next) return;
  const glm::vec2 eyeOffset = FacialOffsetPresets::Instance().GetEyeOffset(faceType, next.first);
  const glm::vec2 mouthOffset = FacialOffsetPresets::Instance().GetMouthOffset(faceType, next.second);
  for (const Slot& slot : slots) {
    if (!slot.isFirst) continue;
    slot.material->Set("_EyeOffsetX", eyeOffset.x);
    slot.material->Set("_EyeOffsetY", eyeOffset.y);
    slot.material->Set("_MouthOffsetX", mouthOffset.x);
    slot.material->Set("_MouthOffsetY", mouthOffset.y);
  }
}

void MeshRendererController::Release() {
  CompleteTimedEffect();
  breaker.reset();
}

}  // namespace figures
