// Owns all scene objects. It is created with the first one and destroyed with the frame loop.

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

  // Keeps a destroyed object until the end of the frame.
  void Discard(std::unique_ptr<SceneObject> object);
  void Discard(Component& component);
  // Deletes destroyed objects, including those that their hooks destroy.
  void DeleteDestroyed();

  // Builds the objects of the next scene separately, where they neither run nor are drawn.
  void Prepare(const std::function<void()>& build);
  // Destroys all objects except for persistent ones, and activates the prepared ones. Call it in a later frame than
  // Prepare, so that both frames are short.
  void Replace(const std::string& name);
  bool IsBuilding() const { return building; }
  const std::string& ActiveScene() const { return activeScene; }
  const rx::Subject<std::string>& Unloaded() const { return unloaded; }

  // Returns a class's layout file with its styles applied; empty if there is none.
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
