// Copies scene objects with their children and components. References within the original refer to the copy's parts.
// Local positions are copied; run-time state isn't.

#pragma once

#include "engine/scene/scene_object.h"

namespace engine {

// Copies `root` and returns the copy's counterpart of `wanted`.
Entity& InstantiateTree(const SceneObject& root, const Entity& wanted, SceneObject* parent, SceneObject::Keep keep);

// Without a parent, the copy becomes a root of the scene. If it is active, its Created hooks run here.
inline SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr,
                                SceneObject::Keep keep = SceneObject::Keep::LocalPlace) {
  return static_cast<SceneObject&>(InstantiateTree(original, original, parent, keep));
}

// Copies a component's whole object and returns the copied component. T may be an interface.
template <class T>
T& Instantiate(const T& original, SceneObject* parent = nullptr,
               SceneObject::Keep keep = SceneObject::Keep::LocalPlace) {
  const auto& component = dynamic_cast<const Component&>(original);
  return *detail::As<T>(&InstantiateTree(component.Object(), component, parent, keep));
}

namespace detail {

inline SceneObject& ObjectOf(SceneObject& object) { return object; }
inline SceneObject& ObjectOf(Component& component) { return component.Object(); }

}  // namespace detail

// Adjusts a new copy, which may be a scene object or a component, and returns it.
template <class T>
T& ActivateOnInstantiated(T& copy) {
  detail::ObjectOf(copy).SetActive(true);
  return copy;
}
template <class T>
T& FollowParentLayer(T& copy) {
  SceneObject& object = detail::ObjectOf(copy);
  object.SetLayer(object.Parent() ? object.Parent()->Layer() : 0, true);
  return copy;
}

// Creates a list item: the copy is active and on its parent's layer, whatever the template is.
template <class T>
T& InstantiateChild(const T& original, SceneObject& parent) {
  return FollowParentLayer(ActivateOnInstantiated(Instantiate(original, &parent)));
}

}  // namespace engine
