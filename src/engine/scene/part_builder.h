// What a field needs to make its default.

#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/arrangement.h"
#include "engine/scene/build.h"

namespace engine {

// One build pass: a view with all its parts.
struct BuildRun {
  Variant variant = Variant::Full;
  std::vector<Button*> buttons = {};     // that it has made
  std::vector<const Kind*> inside = {};  // whose parts are being made
  std::vector<const Kind*> scopes = {};  // whose layouts are being read
  Arrangement arrangement = {};
  std::vector<std::function<void()>> links = {};  // references to parts, once all are made
  int upwardLinks = 0;                            // those that look for something above their view

  // Parts come to their places and references to their parts: all of them, or those since a moment.
  struct Moment {
    size_t placed = 0, links = 0;
    int upwardLinks = 0;
  };
  Moment Now() const { return {arrangement.PlacedCount(), links.size(), upwardLinks}; }
  void Connect(const Moment& since);
};

class PartBuilder {
 public:
  PartBuilder(BuildRun& run, SceneObject& object, const FieldOwner& view, Layout layout, std::string prefix = {})
      : run(run), object(object), view(view), layout(std::move(layout)), prefix(std::move(prefix)) {}

  void BuildFields(const FieldOwner& owner) const;
  PartBuilder Inside(const Layout& block, const std::string& name) const;

  Layout Of(const FieldBase& field) const;
  bool IsLeftOut(const FieldBase& field) const;
  std::string NameOf(const FieldBase& field) const { return prefix + field.Name(); }

  // A new object under another with a component of that kind and its parts; the component, or the object itself.
  Entity* Make(Kind& kind, const std::string& name, SceneObject& parent, const Layout& layout) const;

  // Reads a record that stands alone, so it can only have settings.
  static void ReadBlock(const Block& block, const Layout& layout);
  static Entity& Fill(BuildRun& run, SceneObject& object, Kind& kind, const Layout& layout);

  BuildRun& run;
  SceneObject& object;     // of the view
  const FieldOwner& view;  // whose fields paths start from

 private:
  static Entity& MakeObject(BuildRun& run, Kind& kind, const std::string& name, SceneObject& parent,
                            const Layout& layout);
  static Component& Enter(BuildRun& run, SceneObject& object, Kind& kind);
  static void BuildComponent(BuildRun& run, Kind& kind, Component& component, const Layout& layout);
  static void AddComponents(BuildRun& run, SceneObject& object, const Layout& layout);
  // What "glyph" and "term" show: in the object's own picture or text, or in children made for them.
  static void AddCaptions(BuildRun& run, SceneObject& object, const Component* component, const Layout& layout);
  static void AddChildren(BuildRun& run, SceneObject& object, const Layout& layout);

  Layout layout;
  std::string prefix;
};

}  // namespace engine
