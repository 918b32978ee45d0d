// Run-time type information, to create and find components.

#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

namespace engine {

class Component;
class SceneObject;

struct Kind {
  const std::type_info& (*type)();
  Component* (*make)();      // null for interfaces and scene objects
  bool (*fits)(Component*);  // tells whether a component is of this type
  bool isObject;             // true for scene objects, false for components
  // Whether the class overrides Update, LateUpdate and FixedUpdate; true until the engine finds that it doesn't.
  bool updates[3] = {true, true, true};

  std::string Name() const;  // "LevelView"
  std::string Path() const;  // "character/blacksmith/LevelView": namespaces are folders
};

// Returns the class name without its namespace.
std::string ClassName(const std::type_info& type);

namespace detail {

template <class T>
const std::type_info& TypeOf() {
  return typeid(T);
}

template <class T>
constexpr Component* (*Maker())() {
  if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>)
    return [] { return static_cast<Component*>(new T()); };
  else
    return nullptr;
}

template <class T>
bool Fits(Component* component) {
  return dynamic_cast<T*>(component) != nullptr;
}

}  // namespace detail

template <class T>
inline constinit Kind kKind{&detail::TypeOf<T>, detail::Maker<T>(), &detail::Fits<T>, std::is_same_v<T, SceneObject>};

}  // namespace engine
