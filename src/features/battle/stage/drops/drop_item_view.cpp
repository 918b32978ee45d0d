/*
 * Animates one box from its own clock: height and opacity are read from curves in the battle
 * settings by the share of `dropItemTime` that has passed. Play resets the state, so that a view
 * can be used again, and Advance moves the clock on. The view doesn't hide itself; its owner has
 * to ask IsOver and take it back.
 */
#include "features/battle/stage/drops/drop_item_view.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"
#include "figures/effects/effect.h"
#include "figures/presets/battle_settings.h"

namespace battle {
namespace {

// The colours of the boxes, starting with Bronze.
constexpr const char* kBoxColors[] = {"attributeEarth", "attributeNone", "raritySr", "rarityLr"};

figures::PlayingEffectPtr PlayBoxEffect(size_t colorIndex, const glm::vec3& position) {
  const auto& requests = figures::BattleSettings::Settings().dropItemEffectRequest;
  // A colour without an entry in the settings gets no effect, but the box itself still appears.
  if (colorIndex >= requests.size()) return nullptr;
  const auto& [id, trigger] = requests[colorIndex];
  auto* const copy = figures::Effect::Instance().Play(std::to_string(id), {.trigger = trigger, .isPlayer = false});
  if (!copy) return nullptr;
  copy->Object().Transform().SetPosition(position);
  copy->Object().Transform().SetLocalScale(glm::vec3(1));
  return figures::PlayingEffectController::Create(*copy, trigger);
}

}  // namespace

void DropItemView::Play(BoxColor color, const glm::vec3& start, float rise) {
  // Uses the nearest known colour for an unknown value.
  const size_t index = std::clamp<size_t>(static_cast<size_t>(color), 1, std::size(kBoxColors)) - 1;
  itemRenderer->properties.Set("_BaseColor", engine::ThemeColor(kBoxColors[index]));
  startPos = start;
  height = rise;
  time = 0;
  overRate = 1;
  effect = PlayBoxEffect(index, start);
  // Applies the starting position and opacity at once; otherwise a reused view would show the end
  // of its last run until the next Advance.
  Advance(0, 1);
}

void DropItemView::Advance(float dt, float slowRate) {
  const auto& settings = figures::BattleSettings::Settings();
  const float timeRate = overRate * slowRate;
  time += dt * timeRate;
  // The last step can overshoot the duration, so the share is capped to keep the curves within
  // their range.
  const float share = std::min(time / settings.dropItemTime, 1.f);
  Object().Transform().SetPosition(startPos + glm::vec3(0, settings.dropItemMoveCurve.Evaluate(share) * height, 0));
  itemRenderer->properties.Set("_Alpha", settings.dropItemFadeCurve.Evaluate(share));
  // The effect plays at the same rate as the box, so both stay in step during slow motion and
  // rushing.
  if (auto* const playing = effect ? effect->Instance() : nullptr) playing->playSpeed = timeRate;
}

bool DropItemView::IsOver() const { return time >= figures::BattleSettings::Settings().dropItemTime; }

}  // namespace battle
