/*
 * Looks up a tutorial's parts by name in the window's Tutorial layer and presses the one that is
 * due.
 */
#include "journey/follow_tutorial.h"

#include "engine/simulation/pointer.h"
#include "scene/window/window.h"

namespace journey {

engine::SceneObject* ShownTutorialPart(std::string_view name) {
  auto* const found = scene::Window::Instance().GetChild(scene::Window::Hierarchy::Tutorial).FindRecursively(name);
  return found && found->IsActiveInHierarchy() ? found : nullptr;
}

engine::SceneObject* ShownTutorialMessage() {
  if (!ShownTutorialPart("background")) return nullptr;
  auto* const window = ShownTutorialPart("messageWindow");
  return window ? window : ShownTutorialPart("message");
}

// The trigger goes before a message, and with neither nothing is pressed. A shown message implies
// a shown background, so that one isn't null.
void FollowTutorial() {
  if (auto* const trigger = ShownTutorialPart("screenTrigger"))
    engine::simulation::Press(*trigger);
  else if (ShownTutorialMessage())
    engine::simulation::Press(*ShownTutorialPart("background"));
}

}  // namespace journey
