#include "engine/scene/scene_world.h"

#include <algorithm>
#include <utility>

#include "engine/loop/frame_loop.h"

namespace engine {
namespace {

SceneWorld* current = nullptr;

}  // namespace

SceneWorld::SceneWorld() {
  FrameLoop& loop = FrameLoop::Current();
  // What starts does so before its first callback, whichever that is.
  phases << loop.Every(Phase::FixedStep, [this] { life.RunStarts(), life.RunFixedUpdates(); })
         << loop.Every(Phase::Update, [this] { life.RunStarts(), life.RunUpdates(); })
         << loop.Every(Phase::LateUpdate, [this] { life.RunLateUpdates(); })
         << loop.Every(Phase::Destruction, [this] { Bury(); });
  current = this;
}

SceneWorld::~SceneWorld() {
  while (!roots.empty() || !goneObjects.empty() || !goneComponents.empty()) {
    while (!roots.empty()) roots.back()->Destroy();
    Bury();  // the last hooks may make something new
  }
  current = nullptr;
}

SceneWorld& SceneWorld::Current() {
  if (!current) FrameLoop::Current().Keep(std::make_shared<SceneWorld>());
  return *current;
}

void SceneWorld::Discard(std::unique_ptr<SceneObject> object) {
  object->MarkTreeDestroyed();
  object->KeepTreeParts();
  goneObjects.push_back(std::move(object));
}

void SceneWorld::Discard(Component& component) {
  component.MarkDestroyed();
  component.KeepParts();
  auto& owned = component.object->components;
  const auto place = std::ranges::find(owned, &component, [](const auto& one) { return one.get(); });
  goneComponents.push_back(std::move(*place));
  owned.erase(place);
}

void SceneWorld::Bury() {
  while (!goneObjects.empty() || !goneComponents.empty()) {
    const auto objects = std::exchange(goneObjects, {});
    const auto components = std::exchange(goneComponents, {});
    for (const auto& component : components) End(*component);
    for (const auto& object : objects) {
      std::vector<Component*> turned;
      object->TurnTree(false, turned);
      End(*object);
    }
    life.ForgetEnded();
  }
}

void SceneWorld::End(Component& component) {
  life.End(component);
  component.TellDestroyed();
}

void SceneWorld::End(SceneObject& object) {
  for (size_t i = 0; i < object.components.size(); ++i) End(*object.components[i]);
  for (size_t i = 0; i < object.children.size(); ++i) End(*object.children[i]);
  object.TellDestroyed();
}

void SceneWorld::Replace(const std::string& name, const std::function<void()>& build) {
  for (size_t i = roots.size(); i-- > 0;) {
    if (i < roots.size() && !roots[i]->persistent) roots[i]->Destroy();
  }
  Bury();
  if (!activeScene.empty()) unloaded.OnNext(activeScene);
  activeScene = name;

  building = true;
  build();
  building = false;
  std::vector<Component*> turned;
  for (const auto& root : roots) root->TurnTree(root->active, turned);
  life.Turn(turned);
}

SceneObject& SceneWorld::Shelf() {
  if (!shelf) {
    shelf = SceneObject::Make("templates");
    shelf->SetActive(false);
    shelf->DontDestroyOnLoad();
  }
  return *shelf;
}

}  // namespace engine
