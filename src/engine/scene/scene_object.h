// A node of a scene: a name, a transform, children in order, components.

#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/transform.h"

namespace engine {

class SceneObject : public Entity {
 public:
  // A new object without a parent is a root of the active scene.
  static SceneObject& Make(std::string name, SceneObject* parent = nullptr);
  ~SceneObject() override;

  const std::string& Name() const { return name; }
  void SetName(std::string value) { name = std::move(value); }
  std::string Path() const;  // names from the root: "menu/header/close"

  bool IsActive() const { return active; }                        // its own flag
  bool IsActiveInHierarchy() const { return activeInHierarchy; }  // and that of all its parents
  void SetActive(bool value);

  int Layer() const { return layer; }  // engine/scene/layers.h
  void SetLayer(int value, bool withChildren = false);
  const std::string& Tag() const { return tag; }
  void SetTag(std::string value) { tag = std::move(value); }

  SceneObject* Parent() const { return parent; }
  enum class Keep { LocalPlace, WorldPlace };
  void SetParent(SceneObject* parent, Keep keep = Keep::LocalPlace);
  bool IsInside(const SceneObject& other) const;  // or the same
  // In order, without destroyed ones. A copy: they may be moved or destroyed meanwhile.
  std::vector<SceneObject*> Children() const;
  size_t ChildCount() const { return children.size(); }
  SceneObject& ChildAt(size_t index) const { return *children.at(index); }
  size_t SiblingIndex() const;
  void SetSiblingIndex(size_t index);
  void MoveToFront();  // last among its siblings: drawn over them

  engine::Transform& Transform() { return transform; }
  const engine::Transform& Transform() const { return transform; }

  // A new component. If the object is active, its Created and Enabled run here.
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(kKind<T>));
  }
  Component& Add(Kind& kind) { return Attach(kind, false); }
  std::vector<Component*> Components() const;

  template <class T>
  T* Get() const;  // the first component that is a T; T may be an interface
  template <class T>
  T& GetOrAdd();
  // The object itself first, then depth first in the order of the children.
  enum class Which { ActiveOnly, All };
  template <class T>
  T* GetInChildren(Which which = Which::All) const;
  template <class T>
  std::vector<T*> GetAllInChildren(Which which = Which::All) const;
  template <class T>
  T* GetInParents() const;  // the object itself first

  SceneObject* Child(std::string_view name) const;
  SceneObject* FindRecursively(std::string_view name);

  // Handles are null at once; at the end of the frame its Destroyed hooks run and it is deleted.
  void Destroy();
  // Deletes it at once, and all other destroyed objects. For tearing down whole trees: none of their code may be
  // running.
  void DestroyNow();
  // Survives scene loads.
  void DontDestroyOnLoad();

 private:
  friend class Component;
  friend class SceneWorld;
  friend class Cloning;
  friend class PartBuilder;
  friend Entity& InstantiateTree(const SceneObject&, const Entity&, SceneObject*, Keep);

  explicit SceneObject(std::string name) : name(std::move(name)) {}

  // Its owner: its parent, or the world if it has none.
  std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
  Component& Attach(Kind& kind, bool isCopy);
  void TellMoved() const;
  std::unique_ptr<SceneObject> Leave();
  // Sets a world transform, relative to what will be its parent.
  void StandLike(const engine::Transform& place, SceneObject* next);
  static SceneObject& Enter(std::unique_ptr<SceneObject> object, SceneObject* parent);

  void RefreshActive();
  // Gathers the components of all objects that this turns on or off.
  void TurnTree(bool on, std::vector<Component*>& turned);
  void MarkTreeDestroyed();
  void KeepTreeParts();

  std::string name;
  SceneObject* parent = nullptr;
  std::vector<std::unique_ptr<SceneObject>> children;
  std::vector<std::unique_ptr<Component>> components;
  engine::Transform transform{*this};
  std::string tag;
  int layer = 0;
  bool active = true;
  bool activeInHierarchy = false;
  bool persistent = false;
};

template <class T>
T* SceneObject::Get() const {
  for (const auto& component : components) {
    if (T* const found = dynamic_cast<T*>(component.get())) return found;
  }
  return nullptr;
}

template <class T>
T& SceneObject::GetOrAdd() {
  T* const found = Get<T>();
  return found ? *found : Add<T>();
}

template <class T>
T* SceneObject::GetInChildren(Which which) const {
  if (which == Which::ActiveOnly && !activeInHierarchy) return nullptr;
  if (T* const found = Get<T>()) return found;
  for (const auto& child : children) {
    if (T* const found = child->GetInChildren<T>(which)) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> SceneObject::GetAllInChildren(Which which) const {
  std::vector<T*> found;
  if (which == Which::ActiveOnly && !activeInHierarchy) return found;
  for (const auto& component : components) {
    if (T* const one = dynamic_cast<T*>(component.get())) found.push_back(one);
  }
  for (const auto& child : children) {
    const auto more = child->GetAllInChildren<T>(which);
    found.insert(found.end(), more.begin(), more.end());
  }
  return found;
}

template <class T>
T* SceneObject::GetInParents() const {
  for (const SceneObject* object = this; object; object = object->parent) {
    if (T* const found = object->Get<T>()) return found;
  }
  return nullptr;
}

}  // namespace engine
