/*
 * Finds which character a tap on the battle screen means and fires that character's `touched`
 * event. `Of` sets up one invisible surface per screen, `Add` registers characters on it, and a
 * click compares them by a distance scaled to their size on screen, so a large and a small model
 * compete fairly. The list holds weak pointers, so being registered here doesn't keep a character
 * alive.
 */
#include "features/battle/characters/presentation/character_tap_area.h"

#include <algorithm>

#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/stage/camera/camera_manager.h"

namespace battle {
namespace {

// Returns the distance of a screen point from the middle of the character. Up to 1, the point is on its body.
float TapDistance(const BattleCharacterController& character, glm::vec2 point) {
  // In screen units: with the feet 100 from the middle, a tap 80 away gives 0.8. With the feet
  // only 30 away, the reach is raised to 60, so a tap 45 away gives 0.75 and still hits.
  constexpr float kLeastReach = 60;  // keeps small and distant characters easy to tap
  const auto onScreen = [&](figures::LocationType location) {
    return CameraManager::ConvertPositionWorldToScreen(character.GetLocation(location).Transform().Position());
  };
  const glm::vec3 middle = onScreen(figures::LocationType::EffectSpineCenter);
  // A negative depth means the point is behind the camera, where its projection is meaningless.
  // Infinity exceeds the limit of any tap.
  if (middle.z < 0) return std::numeric_limits<float>::infinity();
  const glm::vec2 feet = onScreen(figures::LocationType::EffectRoot);
  return glm::distance(point, glm::vec2(middle)) / std::max(kLeastReach, glm::distance(feet, glm::vec2(middle)));
}

}  // namespace

CharacterTapArea& CharacterTapArea::Of(engine::SceneObject& screen) {
  constexpr const char* kName = "characterTapArea";
  // The child's name is the key, so later calls for the same screen return the same area.
  if (const auto* const made = screen.Child(kName)) return *made->Get<CharacterTapArea>();
  auto& object = engine::SceneObject::Make(kName, &screen);
  object.SetLayer(screen.Layer());
  // As first sibling it lies behind the other views, which therefore get a touch first.
  object.SetSiblingIndex(0);
  auto& surface = object.Add<engine::Image>();
  // Fully transparent, but still a raycast target, because the area needs a graphic to receive
  // clicks.
  surface.SetColor({0, 0, 0, 0});
  surface.SetRaycastTarget(true);
  surface.Rectangle().SetPlace({{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0, 0}});
  return object.Add<CharacterTapArea>();
}

void CharacterTapArea::Add(std::weak_ptr<BattleCharacterController> character) {
  std::erase_if(characters, [](const auto& known) { return known.expired(); });
  characters.push_back(std::move(character));
}

void CharacterTapArea::OnPointerClick(engine::PointerEvent& event) {
  ControllerPtr nearest;
  // Starting at 1 rejects taps outside the body. On equal distances, the character added later
  // wins.
  float least = 1;
  for (const auto& known : characters) {
    const ControllerPtr character = known.lock();
    if (!character || character->IsReleased() || !character->ActiveCharacter().IsVisible()) continue;
    const float distance = TapDistance(*character, event.position);
    if (distance > least) continue;
    least = distance;
    nearest = character;
  }
  if (nearest) nearest->events.touched.OnNext({});
}

}  // namespace battle
