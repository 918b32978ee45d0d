// A node of the scene: a name, a transform, ordered children and components.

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
  // Creates an object. Without a parent it is a root of the active scene.
  static SceneObject& Make(std::string name, SceneObject* parent = nullptr);
  ~SceneObject() override;

  const std::string& Name() const { return name; }
  void SetName(std::string value) { name = std::move(value); }
  std::string Path() const;  // the names from the root on: "menu/header/close"

  bool IsActive() const { return active; }                        // the object's own flag
  bool IsActiveInHierarchy() const { return activeInHierarchy; }  // also requires that all parents are active
  void SetActive(bool value);

  int Layer() const { return layer; }  // see engine/scene/layers.h
  void SetLayer(int value, bool withChildren = false);
  const std::string& Tag() const { return tag; }
  void SetTag(std::string value) { tag = std::move(value); }

  SceneObject* Parent() const { return parent; }
  enum class Keep { LocalPlace, WorldPlace };
  void SetParent(SceneObject* parent, Keep keep = Keep::LocalPlace);
  bool IsInside(const SceneObject& other) const;  // true for the object itself, too
  // Returns a copy of the list in order, without destroyed children, so that they may be moved or destroyed during the
  // iteration.
  std::vector<SceneObject*> Children() const;
  size_t ChildCount() const { return children.size(); }
  SceneObject& ChildAt(size_t index) const { return *children.at(index); }
  size_t SiblingIndex() const;
  void SetSiblingIndex(size_t index);
  void MoveToFront();  // makes it its parent's last child, which is drawn above the others

  engine::Transform& Transform() { return transform; }
  const engine::Transform& Transform() const { return transform; }

  // Adds a component. If the object is active, its Created and Enabled hooks run here.
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(kKind<T>));
  }
  Component& Add(Kind& kind) { return Attach(kind, false); }
  std::vector<Component*> Components() const;

  template <class T>
  T* Get() const;  // returns the first component that is a T, which may be an interface
  template <class T>
  T& GetOrAdd();
  // The search includes the object itself, then its children depth first.
  enum class Which { ActiveOnly, All };
  template <class T>
  T* GetInChildren(Which which = Which::All) const;
  template <class T>
  std::vector<T*> GetAllInChildren(Which which = Which::All) const;
  template <class T>
  T* GetInParents() const;  // begins with the object itself

  SceneObject* Child(std::string_view name) const;
  SceneObject* FindRecursively(std::string_view name);

  // Weak handles become null at once. At the end of the frame, the Destroyed hooks run and the object is deleted.
  void Destroy();
  // Deletes this and all other destroyed objects at once, to tear down whole trees. None of their code may be running.
  void DestroyNow();
  // Keeps the object when another scene is loaded.
  void DontDestroyOnLoad();

 private:
  friend class Component;
  friend class SceneWorld;
  friend class Cloning;
  friend class PartBuilder;
  friend Entity& InstantiateTree(const SceneObject&, const Entity&, SceneObject*, Keep);

  explicit SceneObject(std::string name) : name(std::move(name)) {}

  // The list that owns the object: its parent's, or the world's for a root.
  std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
  Component& Attach(Kind& kind, bool isCopy);
  void TellMoved() const;
  std::unique_ptr<SceneObject> Leave();
  // Sets a world transform relative to the next parent.
  void StandLike(const engine::Transform& place, SceneObject* next);
  static SceneObject& Enter(std::unique_ptr<SceneObject> object, SceneObject* parent);

  void RefreshActive();
  // Collects the components of all objects that become active or inactive.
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
