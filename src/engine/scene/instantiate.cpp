/*
 * Clones a tree of scene objects in two passes. Copy first creates all objects and components and
 * pairs each original with its twin; Run then copies the fields, whose references are redirected
 * through these pairs. InstantiateTree wraps both and puts the finished copy into the scene.
 */
#include "engine/scene/instantiate.h"

#include "engine/errors.h"
#include "engine/scene/cloning.h"

namespace engine {

std::unique_ptr<SceneObject> Cloning::Run(const SceneObject& original, SceneObject* parent) {
  auto copy = Copy(original);
  copy->parent = parent;  // needed by parts that look for a parent component
  // Fields may refer to any part of the tree, so all twins must exist before the first field is
  // copied.
  for (const auto& [from, to] : components) to->CopyFieldsFrom(*from);
  return copy;
}

Cloning::~Cloning() {
  for (Entity* const original : marked) original->copy = nullptr;
}

void Cloning::Pair(const Entity& original, Entity& twin) {
  // Only the reference to the copy is written, and it is reset after cloning.
  auto& writable = const_cast<Entity&>(original);
  writable.copy = &twin;
  marked.push_back(&writable);
}

std::unique_ptr<SceneObject> Cloning::Copy(const SceneObject& original) {
  std::unique_ptr<SceneObject> made(new SceneObject(original.name));
  Pair(original, *made);
  made->transform.CopyFrom(original.transform);
  made->layer = original.layer;
  made->tag = original.tag;
  made->active = original.active;
  made->components.reserve(original.components.size());
  for (const auto& component : original.components) {
    Component& twin = made->Attach(*component->kind, true);
    twin.enabled = component->enabled;
    Pair(*component, twin);
    components.emplace_back(component.get(), &twin);
  }
  made->children.reserve(original.children.size());
  for (const auto& child : original.children) {
    made->children.push_back(Copy(*child));
    made->children.back()->parent = made.get();
  }
  return made;
}

Entity& InstantiateTree(const SceneObject& root, const Entity& wanted, SceneObject* parent, SceneObject::Keep keep) {
  std::unique_ptr<SceneObject> copy;
  Entity* twin = nullptr;
  {
    Cloning cloning;
    copy = cloning.Run(root, parent);
    // The twin must be read inside this block, as the destructor of Cloning resets the pairs.
    twin = Cloning::CopyOf(const_cast<Entity*>(&wanted));
  }
  // Without a twin, `wanted` isn't among the root's components. The unfinished copy is freed, as
  // it hasn't entered the scene.
  if (twin == &wanted) throw InvalidOperation("A component that was told to go can't be copied.");
  copy->SetName(root.Name() + "(Clone)");
  if (keep == SceneObject::Keep::WorldPlace) copy->StandLike(root.Transform(), parent);
  // Comes last, so that hooks which run on entry see the final name and place.
  SceneObject::Enter(std::move(copy), parent);
  return *twin;
}

}  // namespace engine
