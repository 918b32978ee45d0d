// Owns every scene object. Created with the first one and destroyed with the frame loop.

#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/rx/subject.h"
#include "engine/scene/component_life.h"
#include "engine/scene/scene_object.h"

namespace engine {

class SceneWorld {
 public:
  SceneWorld();
  ~SceneWorld();
  static SceneWorld& Current();

  ComponentLife& Life() { return life; }

  // Marks it as destroyed and keeps it until the end of the frame.
  void Discard(std::unique_ptr<SceneObject> object);
  void Discard(Component& component);
  // Deletes the destroyed objects, and those that their hooks destroy.
  void DeleteDestroyed();

  // Builds a scene's objects apart, where nothing runs or draws them.
  void Prepare(const std::function<void()>& build);
  // Destroys all that isn't persistent; what was prepared is activated together in its place. In a later frame than
  // Prepare, so that both are short.
  void Replace(const std::string& name);
  bool IsBuilding() const { return building; }
  const std::string& ActiveScene() const { return activeScene; }
  const rx::Subject<std::string>& Unloaded() const { return unloaded; }

  // The layout file of a class with its styles; empty if there is none.
  const Layout& LayoutOf(const Kind& kind);

  // An inactive parent for templates.
  SceneObject& Shelf();

  std::vector<std::unique_ptr<SceneObject>> roots;

 private:
  std::vector<SceneObject*> PassingRoots() const;
  void DropPrepared();
  void End(SceneObject& object);
  void End(Component& component);

  ComponentLife life;
  std::vector<std::unique_ptr<SceneObject>> prepared;
  std::vector<std::unique_ptr<SceneObject>> goneObjects;
  std::vector<std::unique_ptr<Component>> goneComponents;
  Weak<SceneObject> shelf;
  std::unordered_map<const Kind*, Layout> layouts;
  bool building = false;
  std::string activeScene;
  rx::Subject<std::string> unloaded;
  rx::CompositeDisposable phases;
};

}  // namespace engine
