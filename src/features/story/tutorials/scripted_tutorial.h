// Builds the tutorials in data/resources/Tutorials.

#pragma once

#include <memory>

namespace client {
class Tutorial;
}
namespace scene {
class ITutorial;
class RootBehaviour;
class Scene;
}  // namespace scene

namespace story {

// Call it before the screen starts. The tutorial takes over the back key until the script frees it or the scene ends.
std::shared_ptr<scene::ITutorial> BuildScriptedTutorial(const client::Tutorial& script, scene::Scene& scene,
                                                        scene::RootBehaviour& root);

}  // namespace story
