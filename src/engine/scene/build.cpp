#include "engine/scene/build.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/errors.h"
#include "engine/rx/subject.h"
#include "engine/scene/part_builder.h"
#include "engine/scene/scene_world.h"
#include "engine/ui/default_places.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

std::map<std::string, Kind*>& RegisteredKinds() {
  static std::map<std::string, Kind*> kinds;
  return kinds;
}

rx::Subject<Component*>& Built() {
  static rx::Subject<Component*> built;
  return built;
}

Kind& KindNamed(const std::string& name) {
  const auto found = RegisteredKinds().find(name);
  if (found == RegisteredKinds().end())
    throw FormatError("A layout names the class " + name + ", which isn't registered with RegisterComponents.");
  return *found->second;
}

void Place(SceneObject& object, const Layout& layout) {
  if (const Layout given = layout["@area"]) {
    glm::vec4 share;
    given.Read(share);
    RectTransform::Of(object).SetPlace({{share.x, share.y}, {share.z, share.w}, {0.5f, 0.5f}, {0, 0}, {0, 0}});
  }
  if (const Layout given = layout["@rect"]) {
    RectPlace place;
    given.Read(place);
    RectTransform::Of(object).SetPlace(place);
  }
  glm::vec3 value;
  if (const Layout given = layout["@position"]) given.Read(value), object.Transform().SetLocalPosition(value);
  if (const Layout given = layout["@angles"]) given.Read(value), object.Transform().SetLocalAngles(value);
  if (const Layout given = layout["@scale"]) given.Read(value), object.Transform().SetLocalScale(value);
  if (const Layout given = layout["@layer"]) object.SetLayer(static_cast<int>(given.Integer()));
  if (const Layout given = layout["@active"]) object.SetActive(given.Flag());
}

void CheckNames(const FieldOwner& owner, const Layout& layout) {
  for (const auto& name : layout.Names()) {
    if (!name.starts_with('@') && !owner.FindField(name))
      throw FormatError("A layout of " + ClassName(typeid(owner)) + " speaks of '" + name +
                        "', which it doesn't have.");
  }
}

// Says where in a layout the fault is.
struct LayoutError : FormatError {
  using FormatError::FormatError;
};

}  // namespace

rx::Observable<Component*> ObserveBuilt() { return Built(); }

void RegisterComponent(Kind& kind) {
  Kind*& registered = RegisteredKinds()[kind.Name()];
  if (registered && registered != &kind)
    throw InvalidOperation("Layouts can't tell " + kind.Path() + " from " + registered->Path() + "; rename one.");
  registered = &kind;
}

Layout PartBuilder::Of(const FieldBase& field) const {
  const Layout given = layout[std::string_view(field.Name())];
  return field.DefaultLayout() ? given.Over(Layout::Parse(field.DefaultLayout())) : given;
}

bool PartBuilder::IsLeftOut(const FieldBase& field) const {
  const bool isNamed = static_cast<bool>(layout[std::string_view(field.Name())]);
  return Of(field).IsNone() || (!isNamed && field.IsOptional() && run.variant == Variant::Minimal);
}

PartBuilder PartBuilder::Inside(const Layout& block, const std::string& name) const {
  return PartBuilder(run, object, view, block, name + '.');
}

void PartBuilder::BuildFields(const FieldOwner& owner) const {
  CheckNames(owner, layout);
  for (FieldBase* field = owner.FirstField(); field; field = field->Next()) {
    try {
      field->Build(*this);
    } catch (const LayoutError&) {
      throw;
    } catch (const FormatError& error) {
      throw LayoutError(field->FullName() + ": " + error.what());
    }
  }
}

void PartBuilder::ReadBlock(const Block& block, const Layout& layout) {
  BuildRun run;
  SceneObject nowhere("settings");
  PartBuilder(run, nowhere, block, layout).BuildFields(block);
}

Component& PartBuilder::AddComponent(BuildRun& run, SceneObject& object, Kind& kind, const Layout& layout) {
  if (std::ranges::find(run.inside, &kind) != run.inside.end())
    throw InvalidOperation(kind.Name() + " has itself among its parts, without end. Declare that part as a Template.");
  Component& component = object.Add(kind);
  run.inside.push_back(&kind);
  PartBuilder(run, object, component, layout.Over(SceneWorld::Current().LayoutOf(kind))).BuildFields(component);
  run.inside.pop_back();
  run.made.push_back(&component);
  return component;
}

Entity& PartBuilder::Fill(BuildRun& run, SceneObject& object, Kind& declared, const Layout& layout) {
  Kind& kind = layout["@type"] ? KindNamed(layout["@type"].Text()) : declared;
  Component* const component = kind.isObject ? nullptr : &AddComponent(run, object, kind, layout);
  if (!declared.isObject && !declared.fits(component))
    throw FormatError("A layout has a " + kind.Name() + " where a " + declared.Name() + " belongs.");
  const Layout whole = component ? layout.Over(SceneWorld::Current().LayoutOf(kind)) : layout;
  const Layout components = whole["@components"], children = whole["@children"];
  for (size_t i = 0; i < components.Size(); ++i)
    AddComponent(run, object, KindNamed(components[i]["@type"].Text()), components[i]);
  for (size_t i = 0; i < children.Size(); ++i) MakeObject(run, kKind<SceneObject>, "object", object, children[i]);
  Place(object, whole);
  return declared.isObject ? static_cast<Entity&>(object) : *component;
}

Entity& PartBuilder::MakeObject(BuildRun& run, Kind& kind, const std::string& name, SceneObject& parent,
                                const Layout& layout) {
  const Layout given = layout["@name"];
  return Fill(run, SceneObject::Make(given ? given.Text() : name, &parent), kind, layout);
}

Entity* PartBuilder::Make(Kind& kind, const std::string& name, SceneObject& parent, const Layout& given) const {
  return &MakeObject(run, kind, name, parent, given);
}

Entity& Build(Kind& kind, const BuildOptions& options) {
  SceneObject& object = SceneObject::Make(options.name.empty() ? kind.Name() : options.name, options.parent);
  object.SetActive(false);  // nothing wakes before all is there
  BuildRun run{options.variant};
  try {
    Entity& made = PartBuilder::Fill(run, object, kind, options.layout);
    for (const auto& link : run.links) link();
    PlaceByDefault(object);
    for (Component* const component : run.made) Built().OnNext(component);
    const Layout active = options.layout["@active"];
    object.SetActive(!active || active.Flag());
    return made;
  } catch (...) {
    object.Destroy();
    throw;
  }
}

void ApplySettings(Component& component, const Layout& layout) {
  CheckNames(component, layout);
  BuildRun run;
  const PartBuilder builder(run, component.Object(), component, layout);
  for (FieldBase* field = component.FirstField(); field; field = field->Next()) {
    if (layout[std::string_view(field->Name())]) field->Build(builder);
  }
}

std::vector<std::string> MissingParts(const SceneObject& tree) {
  std::vector<std::string> missing;
  for (const Component* const component : tree.GetAllInChildren<Component>()) {
    for (const FieldBase* field = component->FirstField(); field; field = field->Next())
      field->ListMissing(field->FullName(), missing);
  }
  return missing;
}

}  // namespace engine
