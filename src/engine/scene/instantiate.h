// Copies of scene objects: the whole tree with the declared fields of its components, whose references stay inside the
// copy where they were inside the original. Local places are kept, run-time state starts afresh.

#pragma once

#include "engine/scene/scene_object.h"

namespace engine {

// Copies `root` and returns the counterpart of `wanted` in the copy.
Entity& InstantiateTree(const SceneObject& root, const Entity& wanted, SceneObject* parent, SceneObject::Keep keep);

// Without a parent the copy is a root of the scene. If it is active there, its components are created here.
inline SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr,
                                SceneObject::Keep keep = SceneObject::Keep::LocalPlace) {
  return static_cast<SceneObject&>(InstantiateTree(original, original, parent, keep));
}

// Copies the whole object of a component and returns the copy's component. T may be an interface.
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

// Steps for a new copy, which is a scene object or a component. Each returns the copy.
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

// For items of lists: an active copy on the layer of its parent, whatever the template is.
template <class T>
T& InstantiateChild(const T& original, SceneObject& parent) {
  return FollowParentLayer(ActivateOnInstantiated(Instantiate(original, &parent)));
}

}  // namespace engine
