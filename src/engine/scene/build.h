// Makes a screen or a part of one from what its component declares, and from its layout where there is one:
//
//   LevelView& view = Build<LevelView>(parent);
//
// The layout is the resource "Layouts/" and the name of the class behind its namespaces as folders:
//
//   { "close": { "@name": "CloseButton", "@position": [0, 80, 0] },   // about the object: names with an @
//     "note": null,                                                   // isn't there
//     "tabs": 5,                                                      // so many, or a list of what each is like
//     "duration": 0.4,
//     "@components": [ { "@type": "SeForControl", "soundEffect": "Cancel" } ],
//     "@row": [ "close", { "@part": "tabs", "@grow": 1 } ] }          // places the parts: docs/layouts.md
//
// Each reference gets an object of its own with the component it names, called like the field and in the order of the
// declaration. Created hooks run when the tree is complete.

#pragma once

#include "engine/scene/scene_object.h"

namespace engine {

class Button;

enum class Variant {
  Full,     // with everything that is declared
  Minimal,  // without what is optional: for tests
};

struct BuildOptions {
  SceneObject* parent = nullptr;
  std::string name = {};  // by default that of the class
  Layout layout = {};     // on top of the class's own layout file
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

// Gives an object that is built already one of the theme's styles, if that names no fields.
void ApplyStyle(SceneObject& object, std::string_view style);

// Sets what the layout names and leaves the rest: for restyling existing objects.
void ApplySettings(Component& component, const Layout& layout);

// Each button that Build made, when the tree is complete and before any hook: here the client adds what every button
// needs, while test trees stay plain.
rx::Observable<Button*> ObserveNewButtons();

// Layouts may name these classes: { "@type": "SeForControl" }, or "ui/SeForControl" where names collide. To be called
// when the client starts.
void RegisterComponent(Kind& kind);
template <class... Classes>
void RegisterComponents() {
  (RegisterComponent(kKind<Classes>), ...);
}

// The required parts that components in a tree lack: "LevelView.close", "UICarousel.indicators/1/button".
std::vector<std::string> MissingParts(const SceneObject& tree);

// What a path of field names leads to, or none: "indicators/1/button". It finds private fields too: for tests.
Entity* FindPart(const FieldOwner& owner, std::string_view path);

// The same, as what it is: Part<Button>(view, "indicators/1/button").Click().
template <class T>
T& Part(const FieldOwner& owner, std::string_view path) {
  T* const part = dynamic_cast<T*>(FindPart(owner, path));
  if (!part) ThrowMissing(std::string(path).c_str());
  return *part;
}

}  // namespace engine
