/*
 * Fills the declared fields of components and records from a layout, copies them between instances
 * and finds parts by path. The fields of an owner form a linked chain, which cloning and look-ups
 * walk in the order of declaration. During a build, new parts are created at once, whereas
 * references to existing parts are queued in the shared BuildRun and resolved later. Templates
 * store only a recipe until their first use. Path look-ups alternate between FindPart, which picks
 * a field by name, and the field's Find, which hands the rest to the part it holds.
 */
#include "engine/scene/fields.h"

#include <charconv>

#include "engine/errors.h"
#include "engine/scene/cloning.h"
#include "engine/scene/instantiate.h"
#include "engine/scene/part_builder.h"
#include "engine/scene/scene_world.h"
#include "engine/ui/button.h"

namespace engine {
namespace {

// Removes and returns the first name of a path.
std::string_view CutName(std::string_view& path) {
  // Without a slash, the whole rest is the name. "tabs/0" yields "tabs" and leaves "0".
  const size_t end = std::min(path.find('/'), path.size());
  const auto name = path.substr(0, end);
  path.remove_prefix(std::min(end + 1, path.size()));
  return name;
}

// Removes and returns the first index of a path. An invalid one becomes out of range for any list.
size_t CutIndex(std::string_view& path) {
  const auto digits = CutName(path);
  // from_chars leaves this value alone if there are no digits or the number overflows.
  size_t index = SIZE_MAX;
  std::from_chars(digits.data(), digits.data() + digits.size(), index);
  return index;
}

// Returns the number of elements in a layout, which contains a list or a number. It is limited, as tens of thousands
// would take seconds to build.
size_t CountOf(const Layout& layout, int byDefault) {
  if (layout.IsList()) return layout.Size();
  // The byte caps a number at 255. The length of a list isn't capped, and without a layout the
  // default stays.
  uint8_t count = static_cast<uint8_t>(byDefault);
  if (layout) layout.Read(count);
  return count;
}

// Only components have fields, so a path that continues beyond a scene object or a null part finds
// nothing.
Entity* FindFrom(Entity* part, std::string_view rest) {
  if (rest.empty()) return part;
  const auto* const component = dynamic_cast<Component*>(part);
  return component ? FindPart(*component, rest) : nullptr;
}

SceneObject& ObjectOf(Entity& part) {
  if (auto* const component = dynamic_cast<Component*>(&part)) return component->Object();
  return static_cast<SceneObject&>(part);
}

// Compares the content of two layouts.
bool AreEqual(const Layout& a, const Layout& b) {
  if (a.IsSame(b)) return true;
  if (a.IsText() && b.IsText()) return a.Text() == b.Text();
  if (a.IsList() && b.IsList()) return std::ranges::equal(a.Items(), b.Items(), AreEqual);
  // Entries are compared in sequence. A mismatch only costs a full build instead of a copy.
  return a.IsRecord() && b.IsRecord() &&
         std::ranges::equal(a.Entries(), b.Entries(), [](const LayoutEntry& one, const LayoutEntry& other) {
           return one.name == other.name && AreEqual(one.value, other.value);
         });
}

// Copies a part that is complete.
Entity* Repeat(BuildRun& run, Entity& part, std::string name) {
  SceneObject& object = ObjectOf(part);
  // The copy becomes a sibling of the original, and the given name replaces the one that ends in
  // "(Clone)".
  Entity& copy = InstantiateTree(object, part, object.Parent(), SceneObject::Keep::LocalPlace);
  ObjectOf(copy).SetName(std::move(name));
  // The copy was made without a builder, so its buttons must be added to the run here.
  const auto buttons = ObjectOf(copy).GetAllInChildren<Button>();
  run.buttons.insert(run.buttons.end(), buttons.begin(), buttons.end());
  return &copy;
}

}  // namespace

Entity* FindPart(const FieldOwner& owner, std::string_view path) {
  // CutName shortens `path`, so the field's Find gets only what follows its name.
  const FieldBase* const field = owner.FindField(CutName(path));
  return field ? field->Find(path) : nullptr;
}

FieldBase* FieldOwner::FindField(std::string_view name) const {
  for (FieldBase* field = first; field; field = field->Next()) {
    if (field->Name() == name) return field;
  }
  return nullptr;
}

void FieldOwner::CopyFieldsFrom(const FieldOwner& original) {
  const FieldBase* from = original.first;
  // Both chains are walked in step without a check for the end of `from`, so the owners must have
  // the same fields.
  for (FieldBase* to = first; to; to = to->Next(), from = from->Next()) to->CopyFrom(*from);
}

void FieldOwner::KeepParts() {
  for (FieldBase* field = first; field; field = field->Next()) field->KeepParts();
}

// Appends the field to its owner's chain, so the order of construction is the order of the chain.
// The chain stores this address, so the field must stay where it is.
FieldBase::FieldBase(FieldOwner* owner, const char* name) : owner(*owner), name(name) {
  (owner->last ? owner->last->next : owner->first) = this;
  owner->last = this;
}

// typeid yields the class of the actual instance, so a field declared in a base class is reported
// under the subclass.
std::string FieldBase::FullName() const { return ClassName(typeid(owner)) + '.' + name; }

Layout LayoutOf(const PartBuilder& builder, const FieldBase& field) { return builder.Of(field); }

// ---- References.

void PartField::ThrowNone() const { ThrowMissing(FullName().c_str()); }

Entity* PartField::FindThere(const SceneObject& object) const {
  // Any object matches, so for an object reference InParents yields the direct parent and
  // InChildren the view's own object.
  if (kind->isObject) return const_cast<SceneObject*>(&object);
  for (Component* const component : object.Components()) {
    if (kind->fits(component)) return component;
  }
  return nullptr;
}

Entity* PartField::FindSame(const PartBuilder& builder) const {
  Entity* const part = FindPart(builder.view, same);
  // The other field may contain an object, or another of its components.
  return part && !kind->fits(dynamic_cast<Component*>(part)) ? FindThere(ObjectOf(*part)) : part;
}

Entity* PartField::Make(const PartBuilder& builder, const std::string& partName, const Layout& layout) const {
  if (!under) return builder.Make(*kind, partName, builder.object, layout);
  // This look-up happens at once, so the other field must already have its part. A reference that
  // is still queued as a link is empty here.
  Entity* const above = FindPart(builder.view, under);
  if (!above) throw InvalidOperation(FullName() + " stands under '" + under + "', which isn't there before it.");
  return builder.Make(*kind, partName, ObjectOf(*above), layout);
}

void RefField::CopyFrom(const FieldBase& original) {
  target = Cloning::CopyOf(static_cast<const RefField&>(original).target.Get());
  // Skip templates, as only their copies have a parent.
  const auto* const component = from == InParents && !target ? dynamic_cast<Component*>(&owner) : nullptr;
  // An empty link searches again from the copy, whose parent Cloning::Run sets before it copies
  // fields. In a record the owner is a block, so there is no search.
  if (component) target = FindAbove(component->Object());
}

Entity* RefField::FindDefault(const PartBuilder& builder) const {
  if (same) return FindSame(builder);
  if (from == OnSelf) return FindThere(builder.object);
  if (from == InChildren) return FindBelow(builder.object);
  return FindAbove(builder.object);
}

// Starts at the parent, so the nearest match above wins and the object's own components don't
// count.
Entity* RefField::FindAbove(const SceneObject& object) const {
  for (const SceneObject* above = object.Parent(); above; above = above->Parent()) {
    if (Entity* const found = FindThere(*above)) return found;
  }
  return nullptr;
}

// Searches depth first and begins with the object itself, so its own components win over those of
// its children.
Entity* RefField::FindBelow(const SceneObject& object) const {
  if (Entity* const found = FindThere(object)) return found;
  for (const SceneObject* const child : object.Children()) {
    if (Entity* const found = FindBelow(*child)) return found;
  }
  return nullptr;
}

void RefField::Build(const PartBuilder& builder) {
  if (builder.IsLeftOut(*this)) return;
  if (from == Made && !same) return void(target = Make(builder, builder.NameOf(*this), builder.Of(*this)));
  // RefListField::Build compares this count before and after an element to see whether it refers
  // upwards.
  if (from == InParents) ++builder.run.upwardLinks;
  // The target may be built after this field, so the search waits in the queue. The link holds its
  // own copy of the builder, as it runs after this call.
  builder.run.links.push_back([this, builder] { target = FindDefault(builder); });
}

void RefField::ListMissing(const std::string& path, std::vector<std::string>& missing) const {
  if (!IsOptional() && !target) missing.push_back(path);
}

Entity* RefField::Find(std::string_view rest) const { return FindFrom(target.Get(), rest); }

// ---- Lists of references.

void RefListField::CopyFrom(const FieldBase& original) {
  targets.clear();
  // Null references are copied too, so that the indices stay the same.
  for (const auto& target : static_cast<const RefListField&>(original).targets)
    targets.push_back(Cloning::CopyOf(target.Get()));
}

void RefListField::Build(const PartBuilder& builder) {
  if (builder.IsLeftOut(*this)) return;
  if (from != Made) return builder.run.links.push_back([this, builder] { GatherBelow(builder.object); });
  const Layout layout = builder.Of(*this);
  // A single record applies to all elements.
  const size_t size = CountOf(layout.IsRecord() ? layout["@count"] : layout, count);
  Entity* original = nullptr;  // the previous element, if it has the same layout
  Layout look;
  BuildRun::Moment before;
  for (size_t i = 0; i < size; ++i) {
    const Layout each = layout.IsRecord() ? layout : layout[i];
    const std::string partName = builder.NameOf(*this) + '.' + std::to_string(i);
    if (original && AreEqual(each, look)) {  // copying is ten times as fast as building
      // Links queued since the original's build began must be resolved before it is copied. With
      // the layouts A, A, B, the first is built, the second copied and the third built.
      builder.run.Connect(before);
      targets.push_back(Repeat(builder.run, *original, each["@name"] ? each["@name"].Text() : partName));
      continue;
    }
    look = each;
    before = builder.run.Now();
    // An element laid out as none becomes a null reference, so that later ones keep their index.
    targets.push_back(each.IsNone() ? nullptr : Make(builder, partName, each));
    // Don't copy parts that refer to their parents, which aren't in place yet, or active parts, whose hooks have
    // already run.
    const bool isCopyable = before.upwardLinks == builder.run.upwardLinks && !builder.object.IsActiveInHierarchy();
    original = isCopyable ? targets.back().Get() : nullptr;
  }
}

void RefListField::GatherBelow(const SceneObject& object) {
  // Adds at most one part per object, even if several of its components fit.
  if (Entity* const found = FindThere(object)) targets.push_back(found);
  for (const SceneObject* const child : object.Children()) GatherBelow(*child);
}

void RefListField::KeepParts() {
  for (auto& target : targets) target.KeepUntilGone();
}

void RefListField::ListMissing(const std::string& path, std::vector<std::string>& missing) const {
  // Null elements aren't reported, and a count of 0 permits an empty list.
  if (!IsOptional() && count > 0 && targets.empty()) missing.push_back(path);
}

Entity* RefListField::Find(std::string_view rest) const {
  // A path that ends at the list has no index, so it finds nothing.
  const size_t index = CutIndex(rest);
  return index < targets.size() ? FindFrom(targets[index].Get(), rest) : nullptr;
}

// ---- Templates.

struct TemplateField::Source {
  // Set while the part is still to be built; null afterwards, or if the original was assigned.
  Kind* kind;
  BuildOptions options;
  Weak<Entity> original;
  Weak<SceneObject> own;  // created here, so it is destroyed with its last reference

  ~Source() {
    // Empty for an assigned original, which therefore outlives the source.
    if (own) own->Destroy();
  }
};

void TemplateField::CopyFrom(const FieldBase& field) {
  source = static_cast<const TemplateField&>(field).source;
  if (!source) return;
  // Read directly, as Original() would build the template. The source stays shared unless the
  // original is itself part of the tree being cloned; then this field refers to its twin.
  Entity* const original = source->original.Get();
  if (Cloning::CopyOf(original) != original) SetOriginal(Cloning::CopyOf(original));
}

void TemplateField::Build(const PartBuilder& builder) {
  if (builder.IsLeftOut(*this)) return;
  // The parent stays null until Original() builds the part.
  const BuildOptions options{nullptr, builder.NameOf(*this), builder.Of(*this), builder.run.variant};
  source = std::make_shared<Source>(Source{kind, options, {}, {}});
}

Entity* TemplateField::Original() const {
  if (!source) return nullptr;
  if (!source->original && source->kind) {
    source->options.parent = &SceneWorld::Current().Shelf();
    // The kind is cleared before the build starts, so this runs at most once per source. If the
    // original is destroyed later, the result is null rather than a second build.
    source->original = &engine::Build(*std::exchange(source->kind, nullptr), source->options);
    source->own = ObjectOf(*source->original);
  }
  return source->original.Get();
}

void TemplateField::SetOriginal(Entity* value) {
  // A new source is made instead of changing the old one, which copies of the owner may share.
  source = value ? std::make_shared<Source>(Source{nullptr, {}, value, {}}) : nullptr;
}

void TemplateField::ListMissing(const std::string& path, std::vector<std::string>& missing) const {
  if (!IsOptional() && !source) missing.push_back(path);
}

// A look-up counts as the first use and builds the template.
Entity* TemplateField::Find(std::string_view rest) const { return FindFrom(Original(), rest); }

// ---- Records.

void BlocksField::CopyFrom(const FieldBase& original) {
  const auto& from = static_cast<const BlocksField&>(original);
  // Nested::Use may have chosen another record type, and CopyFieldsFrom needs blocks of the same
  // class on both sides.
  make = from.make;
  blocks.clear();
  for (const auto& block : from.blocks) blocks.emplace_back(make())->CopyFieldsFrom(*block);
}

void BlocksField::Build(const PartBuilder& builder) {
  const Layout layout = builder.Of(*this);
  // A single record exists from construction on, so it is filled in place rather than added.
  if (single) return builder.Inside(layout, builder.NameOf(*this)).BuildFields(*blocks.front());
  if (builder.IsLeftOut(*this)) return;
  const size_t size = CountOf(layout, count);
  for (size_t i = 0; i < size; ++i) {
    const std::string name = builder.NameOf(*this) + '.' + std::to_string(i);
    builder.Inside(layout[i], name).BuildFields(*blocks.emplace_back(make()));
  }
}

void BlocksField::KeepParts() {
  for (const auto& block : blocks) block->KeepParts();
}

void BlocksField::ListMissing(const std::string& path, std::vector<std::string>& missing) const {
  for (size_t i = 0; i < blocks.size(); ++i) {
    // The paths match those of Find: "indicators/1/button" in a list, but "frame/button" in a
    // single record.
    const std::string inside = single ? path + '/' : path + '/' + std::to_string(i) + '/';
    for (const FieldBase* field = blocks[i]->FirstField(); field; field = field->Next())
      field->ListMissing(inside + field->Name(), missing);
  }
}

Entity* BlocksField::Find(std::string_view rest) const {
  const size_t index = single ? 0 : CutIndex(rest);
  return index < blocks.size() ? FindPart(*blocks[index], rest) : nullptr;
}

}  // namespace engine
