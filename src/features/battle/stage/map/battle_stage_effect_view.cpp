#include "features/battle/stage/map/battle_stage_effect_view.h"

#include "engine/log.h"
#include "figures/effects/effect.h"

namespace battle {

using figures::Effect;

rx::Guard BattleStageEffectView::Initalize(engine::SceneObject& value) {
  parent = &value;
  for (const auto effect : objectList) {
    const engine::SceneObject& prefab = effect->Object();
    if (!Effect::Instance().IsLoaded(prefab.Name())) Effect::Instance().AddEffect(prefab, prefab.Name());
  }
  return rx::Guard([self = engine::Weak(this)] {
    if (self) self->Release();
  });
}

void BattleStageEffectView::Play() {
  for (const EffectSetting& setting : settingList.Get()) Play(setting);
}

void BattleStageEffectView::Play(const EffectSetting& setting) {
  if (setting.effectId.empty()) return engine::LogError("BattleStageEffectView nothing EffectId ");

  const auto forget = [self = engine::Weak(this)](engine::VfxInstance& stopped) {
    if (self) std::erase_if(self->effectList, [&](const auto& effect) { return effect.Get() == &stopped; });
  };
  auto* const effect =
      Effect::Instance().Play(setting.effectId, {.trigger = setting.trigger, .isPlayer = false, .onStopped = forget});
  if (!effect) return;
  effect->Object().SetParent(parent.Get());
  engine::Transform& place = effect->Object().Transform();
  place.SetLocalPosition(setting.position);
  place.SetLocalAngles(setting.angles);
  place.SetLocalScale(setting.scale);
  effectList.emplace_back(effect);
}

void BattleStageEffectView::StopAll() {
  for (const auto& effect : std::exchange(effectList, {})) {
    if (!effect) continue;
    effect->Object().SetParent(nullptr);
    Effect::Instance().Stop(*effect);
  }
}

void BattleStageEffectView::Release() {
  StopAll();
  for (const auto effect : objectList) {
    const std::string& name = effect->Object().Name();
    if (Effect::Instance().IsLoaded(name)) Effect::Instance().UnLoad(name);
  }
}

}  // namespace battle
