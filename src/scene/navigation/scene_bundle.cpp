/*
 * Turns the name of an engine scene into a request for its asset bundle and returns a handle that
 * drops the request. Most names are looked up in a table of paths, which is read once, on first
 * need.
 */
#include "scene/navigation/scene_bundle.h"

#include "assets/downloads/storage.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/errors.h"
#include "engine/scene/layout.h"

namespace scene {
namespace {

using assets::Option;

rx::Disposable Request(const std::string& path, Option source) {
  const auto request = assets::AsyncLoadingManager::Instance().Request({.dataPath = path,
                                                                        .scope = assets::Scope::NextScene,
                                                                        .cacheLevel = assets::CacheLevel::System,
                                                                        .option = Option::Async | source});
  return rx::Disposable([request] { request.Dispose(); });
}

}  // namespace

rx::Disposable RequestSceneBundle(const std::string& engineScene) {
  if (engineScene == "reboot") return rx::Disposable();
  // These two are requested from the streaming assets even while the resource list is empty, so
  // this test must stay above the next one.
  if (engineScene == "title" || engineScene == "loading") return Request(engineScene, Option::FromStreamingAssets);
  // The resource list is always loaded here, unless the client was started without servers.
  if (assets::Storage::Instance().Files().empty()) return rx::Disposable();

  static const engine::Layout paths = engine::LoadLayout("SceneNameCrcData");
  const engine::Layout path = paths[std::string_view(engineScene)];
  // A missing entry fails the transition here, before the engine scene is loaded, and the router
  // recovers from it.
  if (!path)
    throw engine::Error("The scene " + engineScene + " has no number in data/resources/SceneNameCrcData.json.");
  return Request(path.Text(), Option::None);
}

}  // namespace scene
