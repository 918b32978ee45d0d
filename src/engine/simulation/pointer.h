// A finger for tests: it touches what a player would touch, on the same way through hit testing and pointer events.

#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"

namespace engine::simulation {

// By name or by the end of its path: "close", "header/close". Missing or hidden ones are an error.
engine::SceneObject& FindVisible(std::string_view name);
// All that are called so, from the back to the front.
std::vector<engine::SceneObject*> FindAllVisible(std::string_view name);

// A point of the screen where a touch reaches it. An error says what lies over it.
glm::vec2 TouchablePoint(engine::SceneObject& object);
std::optional<glm::vec2> FindTouchablePoint(engine::SceneObject& object);

// Presses and releases, and lets a frame pass.
void Press(engine::SceneObject& object);
void Press(std::string_view name);

// While one lives, presses of objects take as long as a slow player's, and slip on the way. Only what `isForHolding`
// finds is pressed shortly, since a long press does something else there.
class HumanHand {
 public:
  using Filter = std::function<bool(const engine::SceneObject&)>;
  explicit HumanHand(Filter isForHolding);
  ~HumanHand();
  HumanHand(const HumanHand&) = delete;
  HumanHand& operator=(const HumanHand&) = delete;

  void Press(engine::SceneObject& object) const;

 private:
  const Filter isForHolding;
  const HumanHand* const before;
};

// At once and exactly.
void PressAt(glm::vec2 point);
// Moves on in ten frames.
void Drag(glm::vec2 from, glm::vec2 to);

}  // namespace engine::simulation
