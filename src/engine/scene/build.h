// Creates a screen or a part of it from its component's declarations and, if there is one, its layout file:
//
//   LevelView& view = Build<LevelView>(parent);
//
// The layout is the resource "Layouts/" followed by the class's namespaces as folders and its name:
//
//   { "close": { "@name": "CloseButton", "@position": [0, 80, 0] },   // keys with an @ are about the object
//     "note": null,                                                   // leaves the part out
//     "tabs": 5,                                                      // how many, or a list of their layouts
//     "duration": 0.4,
//     "@components": [ { "@type": "SeForControl", "soundEffect": "Cancel" } ],
//     "@row": [ "close", { "@part": "tabs", "@grow": 1 } ] }          // places the parts: docs/layouts.md
//
// Each reference gets its own object with the declared component. Objects have the names of their fields and the order
// of the declaration. Created hooks run once the tree is complete.

#pragma once

#include "engine/scene/scene_object.h"

namespace engine {

class Button;

enum class Variant {
  Full,     // creates all declared parts
  Minimal,  // leaves out optional parts: for tests
};

struct BuildOptions {
  SceneObject* parent = nullptr;
  std::string name = {};  // defaults to the class name
  Layout layout = {};     // overrides the class's layout file
  Variant variant = Variant::Full;
};

Entity& Build(Kind& kind, const BuildOptions& options);

template <class T>
T& Build(const BuildOptions& options = {}) {
  return *detail::As<T>(&Build(kKind<T>, options));
}
template <class T>
T& Build(SceneObject* parent) {
  return Build<T>(BuildOptions{parent});
}

// Applies one of the theme's styles to an existing object. The style must not contain fields.
void ApplyStyle(SceneObject& object, std::string_view style);

// Applies the settings in the layout and keeps all others: for restyling existing objects.
void ApplySettings(Component& component, const Layout& layout);

// Emits each button that Build has created, before any hook runs. The client uses it to equip all buttons, for example
// with sounds; trees in tests stay plain.
rx::Observable<Button*> ObserveNewButtons();

// Makes a class available to layouts: { "@type": "SeForControl" }, or "ui/SeForControl" for an ambiguous name. Call it
// when the client starts.
void RegisterComponent(Kind& kind);
template <class... Classes>
void RegisterComponents() {
  (RegisterComponent(kKind<Classes>), ...);
}

// Lists the missing required parts of all components in a tree: "LevelView.close", "UICarousel.indicators/1/button".
std::vector<std::string> MissingParts(const SceneObject& tree);

// Finds a part by its path of field names, such as "indicators/1/button"; null if there is none. For tests, as it
// includes private fields.
Entity* FindPart(const FieldOwner& owner, std::string_view path);

// Returns the part with its type: Part<Button>(view, "indicators/1/button").Click().
template <class T>
T& Part(const FieldOwner& owner, std::string_view path) {
  T* const part = dynamic_cast<T*>(FindPart(owner, path));
  if (!part) ThrowMissing(std::string(path).c_str());
  return *part;
}

}  // namespace engine
