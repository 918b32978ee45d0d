/*
 * Keeps the effects of a model in step with the renderers they depend on. Created resolves the
 * configured node names to components, and LateUpdate then shows, starts and kills the effects
 * frame by frame. KickKillTrigger merely sets a countdown that LateUpdate runs down, whereas
 * KickStartTrigger starts effects at once.
 */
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

// Disabled effects end, so mark all of them to be started again.
void CharacterResidentEffectView::Disabled() {
  for (Running& each : effects) each.wasShown = false;
}

void CharacterResidentEffectView::LateUpdate() {
  for (Running& each : effects) {
    if (!each.effect) continue;
    // Without a display parent, be it unnamed or not found, the effect counts as visible.
    const bool isShown = !each.displayParent || each.displayParent->IsActiveAndEnabled();
    each.effect->Object().SetActive(isShown);
    // The exchange records the visibility in each frame, so Start runs only on the change from
    // hidden to shown. A killed effect isn't restarted by that change until KickStartTrigger
    // clears its flag.
    if (!std::exchange(each.wasShown, isShown) && isShown && !each.isKilled) Start(each);

    // The countdown pauses while the effect is disabled. With a timeKill of 0.5 and frames of 0.2
    // seconds it goes 0.3, 0.1, -0.1, and the trigger is sent in the third frame.
    if (!each.untilKill || !each.effect->IsEnabled()) continue;
    *each.untilKill -= static_cast<float>(engine::FrameLoop::Current().Time().delta);
    if (*each.untilKill > 0) continue;
    each.untilKill.reset();
    each.isKilled = true;
    each.effect->KickTrigger(each.settings->triggerKill);
  }
}

void CharacterResidentEffectView::Start(Running& each) {
  // An effect that is still playing doesn't get the start trigger a second time.
  if (!each.effect || each.effect->IsPlaying()) return;
  each.effect->Play();
  each.effect->KickTrigger(each.settings->triggerStart);
}

void CharacterResidentEffectView::KickStartTrigger() {
  for (Running& each : effects) {
    each.isKilled = false;
    Start(each);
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
