#include "scene/navigation/scene_bundle.h"

#include "engine/scene/layout.h"
#include "scene/surroundings.h"

namespace scene {

rx::Disposable RequestSceneBundle(const std::string& engineScene) {
  if (engineScene == "reboot") return rx::Disposable();
  const auto request = ClientSurroundings().requestSceneBundle;
  if (engineScene == "title" || engineScene == "loading") return request(engineScene, true);

  static const engine::Layout paths = engine::LoadLayout("SceneNameCrcData");
  const engine::Layout path = paths[std::string_view(engineScene)];
  return request(path ? path.Text() : engineScene, false);
}

}  // namespace scene
