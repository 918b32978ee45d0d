// A player who does what the tutorial asks.

#pragma once

#include "engine/simulation/pointer.h"
#include "scene/window/window.h"

namespace common {

// A part of the tutorial screen, or null while it isn't shown.
inline engine::SceneObject* ShownTutorialPart(std::string_view name) {
  auto* const found = scene::Window::Instance().GetChild(scene::Window::Hierarchy::Tutorial).FindRecursively(name);
  return found && found->IsActiveInHierarchy() ? found : nullptr;
}

// Presses the target that is pointed at, or turns the page. Call it once a frame.
inline void FollowTutorial() {
  auto* const background = ShownTutorialPart("background");
  if (auto* const trigger = ShownTutorialPart("screenTrigger"))
    engine::simulation::Press(*trigger);
  else if (background && (ShownTutorialPart("messageWindow") || ShownTutorialPart("message")))
    engine::simulation::Press(*background);
}

}  // namespace common
