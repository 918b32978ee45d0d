/*
 * Ties the two start scenes to the components that the engine builds for them.
 */
#include "scene/navigation/engine_scenes.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "scene/boot/boot.h"
#include "scene/navigation/router.h"
#include "scene/window/window.h"

namespace scene {

void RegisterEngineScenes() {
  engine::Scenes::Register("reboot", [] { engine::Build<BlankRootBehaviour>(); });
  engine::Scenes::Register("boot", [] {
    // Window and router outlive the engine scenes, so another "boot" must not build them again.
    if (!Window::Exists()) {
      engine::Build<Window>();
      engine::Build<Router>();
    }
    engine::Build<BootRootBehaviour>();
  });
}

}  // namespace scene
