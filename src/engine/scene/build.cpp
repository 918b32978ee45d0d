#include "engine/scene/build.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/errors.h"
#include "engine/rx/subject.h"
#include "engine/scene/layout_classes.h"
#include "engine/scene/part_builder.h"
#include "engine/scene/scene_world.h"
#include "engine/text/localization.h"
#include "engine/ui/button.h"
#include "engine/ui/default_places.h"
#include "engine/ui/image.h"
#include "engine/ui/object_layout.h"
#include "engine/ui/plate.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"

namespace engine {
namespace {

rx::Subject<Button*>& NewButtons() {
  static rx::Subject<Button*> buttons;
  return buttons;
}

void CheckNames(const FieldOwner* owner, const Layout& layout) {
  for (const auto& [name, value] : layout.Entries()) {
    if (name.starts_with('@') || (owner && owner->FindField(name))) continue;
    throw FormatError("A layout of " + (owner ? ClassName(typeid(*owner)) : "a plain object") + " speaks of '" + name +
                      "', which it doesn't have.");
  }
}

// An object with only a term becomes a text, one with only a glyph a picture.
Kind& KindOf(const BuildRun& run, Kind& declared, const Layout& layout) {
  if (const Layout type = layout["@type"]) return LayoutClass(type.Text(), run.scopes);
  const bool hasTerm = static_cast<bool>(layout["term"]), hasGlyph = static_cast<bool>(layout["glyph"]);
  if (!declared.isObject || ArrangedItems(layout) || hasTerm == hasGlyph) return declared;
  return hasTerm ? kKind<Text> : kKind<Image>;
}

// Removes "term" and "glyph", which every object understands, unless its class has a field of that name.
Layout WithoutCaptions(const Component* component, Layout layout) {
  for (const char* const key : {"term", "glyph"}) {
    if (!component || !component->FindField(key)) layout = layout.Without(key);
  }
  return layout;
}

bool ListensToPointers(const SceneObject& object) {
  return object.Get<PointerClickHandler>() || object.Get<PointerDownHandler>() || object.Get<DragHandler>();
}

// Parses a field's default once for all instances of the class.
const Layout& DefaultOf(const FieldBase& field) {
  static std::map<const char*, Layout> known;
  Layout& layout = known[field.DefaultLayout()];
  if (!layout) layout = Styled(Layout::Parse(field.DefaultLayout()));
  return layout;
}

// A layout error with the path to its location.
struct LayoutError : FormatError {
  using FormatError::FormatError;
};

}  // namespace

rx::Observable<Button*> ObserveNewButtons() { return NewButtons(); }

void BuildRun::Connect(const Moment& since) {
  arrangement.MoveToPlaces(since.placed);
  for (size_t i = since.links; i < links.size(); ++i) links[i]();
  links.resize(since.links);
}

Layout PartBuilder::Of(const FieldBase& field) const {
  const Layout given = layout[std::string_view(field.Name())];
  return field.DefaultLayout() ? Styled(given).Over(DefaultOf(field)) : given;
}

bool PartBuilder::IsLeftOut(const FieldBase& field) const {
  if (const Layout& given = layout[std::string_view(field.Name())]) return given.IsNone();
  return Of(field).IsNone() || (field.IsOptional() && run.variant == Variant::Minimal);
}

PartBuilder PartBuilder::Inside(const Layout& block, const std::string& name) const {
  return PartBuilder(run, object, view, block, name + '.');
}

void PartBuilder::BuildFields(const FieldOwner& owner) const {
  CheckNames(&owner, layout);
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

Component& PartBuilder::Enter(BuildRun& run, SceneObject& object, Kind& kind) {
  if (std::ranges::find(run.inside, &kind) != run.inside.end())
    throw InvalidOperation(kind.Name() + " has itself among its parts, without end. Declare that part as a Template.");
  return object.Add(kind);
}

void PartBuilder::BuildComponent(BuildRun& run, Kind& kind, Component& component, const Layout& layout) {
  run.inside.push_back(&kind);
  PartBuilder(run, component.Object(), component, layout).BuildFields(component);
  run.inside.pop_back();
  if (auto* const button = dynamic_cast<Button*>(&component)) run.buttons.push_back(button);
}

void PartBuilder::AddComponents(BuildRun& run, SceneObject& object, const Layout& layout) {
  const Layout components = layout["@components"];
  for (size_t i = 0; i < components.Size(); ++i) {
    Kind& kind = LayoutClass(components[i]["@type"].Text(), run.scopes);
    BuildComponent(run, kind, Enter(run, object, kind), components[i].Over(SceneWorld::Current().LayoutOf(kind)));
  }
  // Texts and pictures ignore touches, unless another component on the object handles them.
  if (auto* const graphic = object.Get<Graphic>(); graphic && ListensToPointers(object))
    graphic->SetRaycastTarget(true);
  // An object can show only one graphic, so another graphic replaces the style's plate.
  const Layout look = layout["@plate"];
  if (!look || look.IsNone() || object.Get<Graphic>()) return;
  auto& plate = object.Add<Plate>();
  plate.SetRaycastTarget(ListensToPointers(object));
  BuildComponent(run, kKind<Plate>, plate, look);
}

void PartBuilder::AddCaptions(BuildRun& run, SceneObject& object, const Component* component, const Layout& layout) {
  const auto given = [&](const char* key) { return layout[key].IsText() && !(component && component->FindField(key)); };
  const auto child = [&](Kind& kind, const char* name, const char* style, const Layout& look) -> Entity& {
    Entity& made = MakeObject(run, kind, name, object, Styled(look).Over(ThemeStyle(style)));
    run.arrangement.AddObject(object, static_cast<Component&>(made).Object());
    return made;
  };
  if (given("glyph")) {
    auto* const own = dynamic_cast<const Image*>(component) ? object.Get<Image>() : nullptr;
    auto& image = own ? *own : static_cast<Image&>(child(kKind<Image>, "icon", "iconSmall", layout["@icon"]));
    image.SetSprite(Glyph(layout["glyph"].Text()));
  }
  if (given("term")) {
    auto* const own = dynamic_cast<const Text*>(component) ? object.Get<Text>() : nullptr;
    auto& text = own ? *own : static_cast<Text&>(child(kKind<Text>, "label", "centered", layout["@label"]));
    text.SetText(TextOf(layout["term"].Text()));
  }
}

void PartBuilder::AddChildren(BuildRun& run, SceneObject& object, const Layout& layout) {
  const auto make = [&](const Layout& child) -> SceneObject& {
    return static_cast<SceneObject&>(MakeObject(run, kKind<SceneObject>, "object", object, child));
  };
  const Layout items = ArrangedItems(layout), children = layout["@children"];
  for (size_t i = 0; i < items.Size(); ++i) {
    if (Arrangement::NamesPart(items[i]))
      run.arrangement.AddPart(object, items[i]);
    else
      run.arrangement.AddObject(object, make(items[i]));
  }
  for (size_t i = 0; i < children.Size(); ++i) make(children[i]);
}

Entity& PartBuilder::Fill(BuildRun& run, SceneObject& object, Kind& declared, const Layout& given) {
  Layout layout = Styled(given);
  Kind& kind = KindOf(run, declared, layout);
  Component* const component = kind.isObject ? nullptr : &Enter(run, object, kind);
  if (!declared.isObject && !declared.fits(component))
    throw FormatError("A layout has a " + kind.Name() + " where a " + declared.Name() + " belongs.");
  run.scopes.push_back(&kind);
  if (component) {
    layout = layout.Over(SceneWorld::Current().LayoutOf(kind)).Over(DefaultStyle(*component));
    layout = run.arrangement.Bind(*component, layout);
    BuildComponent(run, kind, *component, WithoutCaptions(component, layout));
  } else {
    CheckNames(nullptr, WithoutCaptions(nullptr, layout));
  }
  AddComponents(run, object, layout);
  AddCaptions(run, object, component, layout);
  AddChildren(run, object, layout);
  run.scopes.pop_back();
  ApplyObjectKeys(object, layout);
  return declared.isObject ? static_cast<Entity&>(object) : *component;
}

Entity& PartBuilder::MakeObject(BuildRun& run, Kind& kind, const std::string& name, SceneObject& parent,
                                const Layout& layout) {
  // Layouts of classes may name each other in a circle, or multiply without end.
  constexpr size_t kMostObjects = 50'000, kDeepest = 200;
  if (++run.objects > kMostObjects || run.scopes.size() > kDeepest)
    throw FormatError("A layout makes too many objects, or nests them too deeply.");
  const Layout given = layout["@name"];
  return Fill(run, SceneObject::Make(given ? given.Text() : name, &parent), kind, layout);
}

Entity* PartBuilder::Make(Kind& kind, const std::string& name, SceneObject& parent, const Layout& given) const {
  return &MakeObject(run, kind, name, parent, given);
}

Entity& Build(Kind& kind, const BuildOptions& options) {
  SceneObject& object = SceneObject::Make(options.name.empty() ? kind.Name() : options.name, options.parent);
  object.SetActive(false);  // prevents hooks from running before the tree is complete
  BuildRun run{options.variant};
  try {
    Entity& made = PartBuilder::Fill(run, object, kind, options.layout);
    run.Connect({});
    PlaceByDefault(object);
    for (Button* const button : run.buttons) NewButtons().OnNext(button);
    const Layout active = options.layout["@active"];
    object.SetActive(!active || active.Flag());
    return made;
  } catch (...) {
    object.Destroy();
    throw;
  }
}

void ApplyStyle(SceneObject& object, std::string_view style) {
  BuildRun run;
  PartBuilder::Fill(run, object, kKind<SceneObject>, ThemeStyle(style));
  run.Connect({});
  PlaceByDefault(object);
}

void ApplySettings(Component& component, const Layout& layout) {
  CheckNames(&component, layout);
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
