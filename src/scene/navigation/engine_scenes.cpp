#include "scene/navigation/engine_scenes.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "scene/boot/boot.h"
#include "scene/navigation/placeholder_root.h"
#include "scene/navigation/router.h"
#include "scene/navigation/scene_table.h"
#include "scene/window/safe_area.h"
#include "scene/window/window.h"

namespace scene {

void RegisterEngineScenes() {
  engine::RegisterComponents<SafeAreaBounds, SafeAreaOffset, SafeAreaScaler>();
  for (const SceneRow& row : Data::All())
    engine::Scenes::RegisterPlaceholder(std::string(row.LoadName()), [] { engine::Build<PlaceholderRootBehaviour>(); });
  engine::Scenes::Register("reboot", [] { engine::Build<BlankRootBehaviour>(); });
  engine::Scenes::Register("boot", [] {
    if (!Window::Exists()) {
      engine::Build<Window>();
      engine::Build<Router>();
    }
    engine::Build<BootRootBehaviour>();
  });
}

}  // namespace scene
