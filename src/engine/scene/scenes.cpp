#include "engine/scene/scenes.h"

#include <map>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_world.h"

namespace engine {
namespace {

using BuildScene = std::function<void()>;

std::map<std::string, BuildScene>& Registered() {
  static std::map<std::string, BuildScene> scenes;
  return scenes;
}

BuildScene FindScene(const std::string& name) {
  if (const auto found = Registered().find(name); found != Registered().end()) return found->second;
  const Layout layout = LoadLayout("Scenes/" + name);
  if (!layout) throw KeyNotFound("There is no scene '" + name + "': register it or give it a layout.");
  return [layout, name] { Build<SceneObject>({.name = name, .layout = layout}); };
}

}  // namespace

void Scenes::Register(const std::string& name, BuildScene build) { Registered()[name] = std::move(build); }

Task<> Scenes::Load(std::string name) {
  const BuildScene build = FindScene(name);
  const auto frameEnd = [] {
    return Wait([](auto over) { return FrameLoop::Current().Once(Phase::Destruction, std::move(over)); });
  };
  co_await frameEnd();
  SceneWorld::Current().Prepare(build);
  co_await frameEnd();
  SceneWorld::Current().Replace(name);
}

const std::string& Scenes::Active() { return SceneWorld::Current().ActiveScene(); }
rx::Observable<std::string> Scenes::ObserveUnloaded() { return SceneWorld::Current().Unloaded(); }

}  // namespace engine
