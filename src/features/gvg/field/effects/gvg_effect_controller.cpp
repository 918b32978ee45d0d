/*
 * Plays the field's effects in three ways. Single effects are started and left to end by
 * themselves. Dash effects are handed to the caller, and those of other players are also queued so
 * that their number can be held down. Lasting effects are worked out anew from the war in each
 * LateUpdate and compared with those playing, so no event has to start or stop them.
 */
#include "features/gvg/field/effects/gvg_effect_controller.h"

#include <algorithm>

#include "engine/camera/camera.h"
#include "engine/scene/scene_object.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/session/war_sgl.h"
#include "figures/effects/effect.h"

namespace gvg {
namespace {

using figures::Effect;

engine::VfxInstance* Play(const char* name, int trigger, bool isPlayer = true) {
  auto& effects = Effect::Instance();
  return effects.IsLoaded(name) ? effects.Play(name, {.trigger = trigger, .isPlayer = isPlayer}) : nullptr;
}

void Place(const engine::VfxInstance& effect, const glm::vec3& position, float scale) {
  effect.Object().Transform().SetPosition(position);
  effect.Object().Transform().SetLocalScale(glm::vec3(scale));
}

// The margin keeps players from seeing an effect start at the edge of the screen.
bool IsNearScreen(const glm::vec3& point) {
  // A quarter of the screen is added on each side: a share of 1.2 still counts as near, 1.3
  // doesn't. The check of z leaves out points behind the camera.
  constexpr float kMargin = 0.25f;
  const auto* const camera = engine::Camera::Main();
  if (!camera) return false;
  const glm::vec3 shown = camera->WorldToViewport(point);
  const auto isNear = [](float share) { return share > -kMargin && share < 1 + kMargin; };
  return isNear(shown.x) && isNear(shown.y) && shown.z > 0;
}

}  // namespace

void GvGEffectController::LoadRequest() {
  constexpr std::pair<const char*, int> kPrepared[] = {
      {kGvGEffect01Id, 10}, {kGvGEffect02Id, 10}, {kGvGDashEffectId, 20}};
  for (const auto& [name, prepared] : kPrepared) Effect::Instance().LoadRequest(name, name, prepared);
}

void GvGEffectController::PlayEffect(const char* name, int trigger, const glm::vec3& position, float scale) const {
  if (!MapUtil::IsInCameraScreen(position)) return;
  if (const auto* const effect = Play(name, trigger)) Place(*effect, position, scale);
}

void GvGEffectController::PlayEffect(const char* name, int trigger, const Facility& facility) const {
  // The settings depend on the building's type; the height lifts the effect above the centre of
  // its cell.
  const auto [scale, height] = GvGEffectSettings::GetSetting(name, trigger, facility.mapObjType);
  PlayEffect(name, trigger, MapUtil::GetPositionFromCell(facility.cellId) + glm::vec3(0, height, 0), scale);
}

figures::PlayingEffectPtr GvGEffectController::PlayDashEffect(engine::SceneObject& hip, engine::SceneObject& root,
                                                              bool isPlayer) {
  constexpr size_t kOtherDashEffectMax = 15;
  // Dashes that have ended are dropped first, so that the limit below counts just those that still
  // have an instance.
  std::erase_if(dashes, [](const auto& dash) { return !dash->Instance(); });
  // With 15 in the queue nothing is stopped; with 16 the oldest is asked to stop. It stays in the
  // queue until its instance is gone.
  if (!isPlayer && dashes.size() > kOtherDashEffectMax) dashes.front()->RequestStopTrigger();

  auto* const effect = Play(kGvGDashEffectId, kGvGDashEffectTrigger, isPlayer);
  if (!effect) return nullptr;
  auto dash = figures::PlayingEffectController::Create(*effect, kGvGDashEffectTrigger, kGvGDashEffectKillTrigger);
  dash->SetFollowPositionAnglesSeparate(hip, {}, root, {});
  // The own player's dash stays out of the queue, so the dashes of others can't push it out.
  if (!isPlayer) dashes.push_back(dash);
  return dash;
}

void GvGEffectController::LateUpdate() {
  const auto player = WarSgl::Instance().GetPlayer();
  if (!player) return;
  auto wanted = LastingEffects(*WarSgl::Instance().GetWar(), player->team);
  std::erase_if(wanted, [](const LastingEffect& effect) { return !IsNearScreen(effect.position); });
  // An entry goes for either of two reasons. If it is no longer wanted or has left the screen, it
  // is asked to stop and forgotten, so a later return starts a new copy. If its instance has ended
  // while it is still wanted, dropping it lets Show start it again.
  std::erase_if(lasting, [&](const auto& entry) {
    const auto& [key, playing] = entry;
    const bool isWanted = std::ranges::count(wanted, key, &LastingEffect::key) > 0;
    if (!isWanted) playing->RequestStopTrigger();
    return !isWanted || !playing->Instance();
  });
  // This comes after the clean-up, so that the places just freed count towards the limit in Show.
  std::ranges::for_each(wanted, [this](const LastingEffect& effect) { Show(effect); });
}

// The number of copies is limited, so more effects would replace each other.
void GvGEffectController::Show(const LastingEffect& effect) {
  constexpr size_t kMost = 24;
  auto found = lasting.find(effect.key);
  if (found == lasting.end()) {
    // At the limit, or while the effect isn't loaded, nothing is recorded, so the next frame tries
    // again.
    auto* const started = lasting.size() < kMost ? Play(kGvGEffect01Id, effect.key.trigger) : nullptr;
    if (!started) return;
    auto playing = figures::PlayingEffectController::Create(*started, effect.key.trigger, kGvGEffect01DeleteTrigger);
    found = lasting.emplace(effect.key, std::move(playing)).first;
  }
  // The instance exists: it was either started just now or kept by the clean-up in LateUpdate,
  // which must therefore run first. Placing it in each frame lets the effect follow its target.
  Place(*found->second->Instance(), effect.position, effect.scale);
}

}  // namespace gvg
