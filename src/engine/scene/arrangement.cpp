#include "engine/scene/arrangement.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "engine/errors.h"
#include "engine/scene/build.h"

namespace engine {
namespace {

bool HoldsItems(std::string_view key) { return key == "@row" || key == "@column" || key == "@grid" || key == "@stack"; }

// Replaces items that name parts of a view by { "@part": path, "@view": index }.
struct PartBinder {
  const FieldOwner& view;
  size_t index;
  Layout parts = {};  // the settings that items contain for their parts

  // Copies only what changes.
  Layout Visit(const Layout& node) {
    if (node.IsList()) return VisitAll(node, &PartBinder::Visit);
    std::vector<LayoutEntry> changed;
    for (size_t i = 0; i < node.Entries().size(); ++i) {
      const auto& [name, value] = node.Entries()[i];
      Layout next = VisitEntry(name, value);
      if (next.IsSame(value)) continue;
      if (changed.empty()) changed = node.Entries();
      changed[i].value = std::move(next);
    }
    return changed.empty() ? node : Layout(std::move(changed));
  }

  Layout VisitEntry(std::string_view name, const Layout& value) {
    if (HoldsItems(name) && value.IsList()) return VisitAll(value, &PartBinder::VisitItem);
    const bool isStructured = value.IsRecord() || value.IsList();
    // Templates are built later and arrange themselves.
    if (!isStructured || dynamic_cast<const TemplateField*>(view.FindField(name))) return value;
    return Visit(value);
  }

  Layout VisitAll(const Layout& list, Layout (PartBinder::*visit)(const Layout&)) {
    std::vector<Layout> changed;
    for (size_t i = 0; i < list.Size(); ++i) {
      Layout next = (this->*visit)(list[i]);
      if (next.IsSame(list[i])) continue;
      if (changed.empty()) changed = list.Items();
      changed[i] = std::move(next);
    }
    return changed.empty() ? list : Layout(std::move(changed));
  }

  Layout VisitItem(const Layout& given) {
    const Layout item = Visit(given);
    const std::string path = PathOf(item);
    if (!view.FindField(std::string_view(path).substr(0, path.find('/')))) return item;
    if (item.Entries().size() > 1) parts = Put(parts, path, item.Without("@part"));
    return Layout(std::vector<LayoutEntry>{{"@part", Layout(path)}, {"@view", Layout(static_cast<int64_t>(index))}});
  }

  // Inserts an entry into nested records and lists by its path: "tabs/0".
  Layout Put(const Layout& into, std::string_view path, const Layout& entry) const {
    if (path.empty()) return entry;
    const size_t end = std::min(path.find('/'), path.size());
    const auto name = path.substr(0, end), rest = path.substr(std::min(end + 1, path.size()));
    size_t position = 0;
    const bool isPosition = !name.empty() && std::from_chars(name.begin(), name.end(), position).ptr == name.end();
    const bool isNew = !into || into.IsNone();
    if (into.IsRecord() || (isNew && !isPosition)) return into.With(name, Put(into[name], rest, entry));
    if (!isPosition || !(isNew || into.IsList()))
      throw FormatError("A layout of " + ClassName(typeid(view)) + " has a \"@part\" that leads nowhere, to '" +
                        std::string(name) + "'.");
    std::vector<Layout> items = into.Items();
    items.resize(std::max(items.size(), position + 1), Layout(nullptr));
    items[position] = Put(items[position], rest, entry);
    return Layout(std::move(items));
  }

  // Returns the path of the part that an item names. Empty if it names none, or if a view has already claimed it.
  static std::string PathOf(const Layout& item) {
    if (item.IsText()) return item.Text();
    return item["@part"].IsText() && !item["@view"] ? item["@part"].Text() : "";
  }
};

// Returns all elements for a list, and nothing for a part that is left out.
std::vector<SceneObject*> ObjectsOfPart(const FieldOwner& view, const std::string& path) {
  std::vector<std::string> paths;
  if (const auto* const list = dynamic_cast<const RefListField*>(view.FindField(path))) {
    for (size_t i = 0; i < list->size(); ++i) paths.push_back(path + '/' + std::to_string(i));
  } else {
    paths.push_back(path);
  }
  std::vector<SceneObject*> objects;
  for (const auto& each : paths) {
    Entity* const part = FindPart(view, each);
    auto* const component = dynamic_cast<Component*>(part);
    if (part) objects.push_back(component ? &component->Object() : static_cast<SceneObject*>(part));
  }
  return objects;
}

}  // namespace

Layout Arrangement::Bind(const FieldOwner& view, const Layout& layout) {
  if (!layout.IsRecord()) return layout;
  PartBinder binder{view, views.size()};
  views.push_back(&view);
  return binder.Visit(layout).Over(binder.parts);
}

void Arrangement::AddPart(SceneObject& container, const Layout& item) {
  const std::string path = item.IsText() ? item.Text() : item["@part"].Text();
  const Layout view = item["@view"];
  if (!view || static_cast<size_t>(view.Integer()) >= views.size())
    throw FormatError("A layout places '" + path + "' in " + container.Path() + ", but its view has no such part.");
  placed.push_back({&container, nullptr, views[static_cast<size_t>(view.Integer())], path});
}

void Arrangement::AddObject(SceneObject& container, SceneObject& object) { placed.push_back({&container, &object}); }

void Arrangement::MoveToPlaces(size_t first) {
  std::map<const SceneObject*, size_t> filled;
  const auto begin = placed.begin() + static_cast<std::ptrdiff_t>(first);
  for (const Placed& each : std::ranges::subrange(begin, placed.end())) {
    for (SceneObject* const object : each.object ? std::vector{each.object} : ObjectsOfPart(*each.view, each.path)) {
      if (each.container->IsInside(*object)) throw FormatError("A layout places '" + each.path + "' inside itself.");
      object->SetParent(each.container);
      object->SetSiblingIndex(std::min(filled[each.container]++, each.container->ChildCount() - 1));
    }
  }
  placed.erase(begin, placed.end());
}

}  // namespace engine
