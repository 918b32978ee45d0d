#include "figures/models/character_resident_effect_view.h"

#include "app/settings/graphics_settings.h"
#include "engine/graphics/renderer.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"

namespace figures {
namespace {

template <class T>
T* ComponentOfNode(engine::SceneObject& model, const std::string& name) {
  engine::SceneObject* const node = name.empty() ? nullptr : model.FindRecursively(name);
  return node ? node->Get<T>() : nullptr;
}

}  // namespace

void CharacterResidentEffectView::Created() {
  const app::EffectModes mode = app::GraphicsSettings::EffectDisplayMode();
  const bool isWanted = mode == app::EffectModes::All || mode == app::EffectModes::EnemyOnly;
  for (const ResidentEffect& settings : effectList.Get()) {
    auto* const effect = ComponentOfNode<engine::VfxInstance>(Object(), settings.effect);
    if (!effect)
      engine::LogError(Object().Name() + " lacks its resident effect " + settings.effect + ".");
    else if (isWanted)
      effects.push_back({&settings, effect, ComponentOfNode<engine::Renderer>(Object(), settings.displayParent)});
    else
      effect->Object().SetActive(false);
  }
  if (!isWanted) SetEnabled(false);
}

void CharacterResidentEffectView::LateUpdate() {
  for (auto& [settings, effect, displayParent, untilKill] : effects) {
    if (!effect) continue;
    if (displayParent) effect->Object().SetActive(displayParent->IsActiveAndEnabled());
    if (!untilKill || !effect->IsEnabled()) continue;
    *untilKill -= static_cast<float>(engine::FrameLoop::Current().Time().delta);
    if (*untilKill > 0) continue;
    untilKill.reset();
    effect->KickTrigger(settings->triggerKill);
  }
}

void CharacterResidentEffectView::KickStartTrigger() {
  for (const Running& each : effects) {
    if (!each.effect || each.effect->IsPlaying()) continue;
    each.effect->Play();
    each.effect->KickTrigger(each.settings->triggerStart);
  }
}

void CharacterResidentEffectView::KickKillTrigger() {
  for (Running& each : effects) each.untilKill = each.settings->timeKill;
}

void CharacterResidentEffectView::SetHideEffect(bool hide) {
  for (const Running& each : effects) {
    if (each.effect) each.effect->SetShown(0, !hide);
  }
}

}  // namespace figures
