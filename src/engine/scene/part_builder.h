// The context that fields need to create their default parts.

#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/arrangement.h"
#include "engine/scene/build.h"

namespace engine {

// The state of one Build call: a view with all its parts.
struct BuildRun {
  Variant variant = Variant::Full;
  std::vector<Button*> buttons = {};     // created buttons
  std::vector<const Kind*> inside = {};  // types of the views that are being built
  std::vector<const Kind*> scopes = {};  // types of the views whose layouts are being read
  Arrangement arrangement = {};
  std::vector<std::function<void()>> links = {};  // resolve references once all parts exist
  int upwardLinks = 0;                            // number of references to components of parent objects
  size_t objects = 0;

  // A position in this run, to place parts and resolve references only from there on.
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

  // Creates an object with a component of that kind and its parts. Returns the component, or the object if `kind` is
  // one.
  Entity* Make(Kind& kind, const std::string& name, SceneObject& parent, const Layout& layout) const;

  // Reads a record without a view, which can only contain settings.
  static void ReadBlock(const Block& block, const Layout& layout);
  static Entity& Fill(BuildRun& run, SceneObject& object, Kind& kind, const Layout& layout);

  BuildRun& run;
  SceneObject& object;     // the view's object
  const FieldOwner& view;  // the owner of the fields with which paths begin

 private:
  static Entity& MakeObject(BuildRun& run, Kind& kind, const std::string& name, SceneObject& parent,
                            const Layout& layout);
  static Component& Enter(BuildRun& run, SceneObject& object, Kind& kind);
  static void BuildComponent(BuildRun& run, Kind& kind, Component& component, const Layout& layout);
  static void AddComponents(BuildRun& run, SceneObject& object, const Layout& layout);
  // Applies "glyph" and "term" to the object's own picture or text, or to new children.
  static void AddCaptions(BuildRun& run, SceneObject& object, const Component* component, const Layout& layout);
  static void AddChildren(BuildRun& run, SceneObject& object, const Layout& layout);

  Layout layout;
  std::string prefix;
};

}  // namespace engine
