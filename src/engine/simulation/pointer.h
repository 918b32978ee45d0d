// Simulates touches for tests. They go through the same hit testing and events as a player's.

#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"

namespace engine::simulation {

// Finds a visible object by its name or the end of its path: "close", "header/close". Throws if there is none.
engine::SceneObject& FindVisible(std::string_view name);
// Returns all matching objects from back to front.
std::vector<engine::SceneObject*> FindAllVisible(std::string_view name);

// Returns a point of the screen where a touch reaches the object. The error says what covers it.
glm::vec2 TouchablePoint(engine::SceneObject& object);
std::optional<glm::vec2> FindTouchablePoint(engine::SceneObject& object);

// Presses and releases the object, and runs a frame.
void Press(engine::SceneObject& object);
void Press(std::string_view name);

// While it exists, presses on objects last as long as a slow player's, and slip a little. Objects for which
// `isForHolding` returns true are pressed briefly, as a long press has another meaning there.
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

// Presses a point without delay or slipping.
void PressAt(glm::vec2 point);
// Moves the pointer over ten frames.
void Drag(glm::vec2 from, glm::vec2 to);

}  // namespace engine::simulation
