#include "engine/scene/arrangement.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/scene/build.h"
#include "engine/scene/merge.h"

namespace engine {
namespace {

using Json = nlohmann::json;

bool HoldsItems(const std::string& key) {
  return key == "@row" || key == "@column" || key == "@grid" || key == "@stack";
}

// Rewrites the items of one view to { "@part": path, "@view": index }.
struct PartBinder {
  const FieldOwner& view;
  size_t index;
  Json parts = Json::object();  // what the items said about them

  void Visit(Json& node) {
    if (node.is_array()) {
      for (Json& item : node) Visit(item);
    }
    if (!node.is_object()) return;
    for (auto entry = node.begin(); entry != node.end(); ++entry) {
      if (!entry->is_structured()) continue;
      if (entry->is_array() && HoldsItems(entry.key())) {
        for (Json& item : *entry) VisitItem(item);
      } else if (!dynamic_cast<const TemplateField*>(view.FindField(entry.key()))) {
        Visit(*entry);  // a template is built later, on its own
      }
    }
  }

  void VisitItem(Json& item) {
    Visit(item);
    const std::string path = PathOf(item);
    if (!view.FindField(path.substr(0, path.find('/')))) return;
    if (item.is_object() && item.size() > 1) {
      item.erase("@part");
      parts[Json::json_pointer('/' + path)] = std::move(item);
    }
    item = {{"@part", path}, {"@view", index}};
  }

  // Empty unless it names a part that no view has claimed.
  static std::string PathOf(const Json& item) {
    if (item.is_string()) return item.get<std::string>();
    const bool isFree = item.is_object() && item.contains("@part") && !item.contains("@view");
    return isFree && item["@part"].is_string() ? item["@part"].get<std::string>() : "";
  }
};

// All of a list; none for a part that is left out.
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

Layout Arrangement::Bind(const FieldOwner& view, Json layout) {
  if (!layout.is_object()) return Layout(std::move(layout));
  PartBinder binder{view, views.size()};
  views.push_back(&view);
  try {
    binder.Visit(layout);
  } catch (const Json::exception& error) {
    throw FormatError("A layout of " + ClassName(typeid(view)) +
                      " has a \"@part\" that leads nowhere: " + error.what());
  }
  return Layout(binder.parts.empty() ? std::move(layout) : Merge(std::move(binder.parts), std::move(layout)));
}

void Arrangement::AddPart(SceneObject& container, const Layout& item) {
  const std::string path = item.IsText() ? item.Text() : item["@part"].Text();
  const Layout view = item["@view"];
  if (!view || static_cast<size_t>(view.Integer()) >= views.size())
    throw FormatError("A layout places '" + path + "' in " + container.Path() + ", but its view has no such part.");
  placed.push_back({&container, nullptr, views[static_cast<size_t>(view.Integer())], path});
}

void Arrangement::AddObject(SceneObject& container, SceneObject& object) { placed.push_back({&container, &object}); }

void Arrangement::MoveToPlaces() const {
  std::map<const SceneObject*, size_t> filled;
  for (const Placed& each : placed) {
    for (SceneObject* const object : each.object ? std::vector{each.object} : ObjectsOfPart(*each.view, each.path)) {
      if (each.container->IsInside(*object)) throw FormatError("A layout places '" + each.path + "' inside itself.");
      object->SetParent(each.container);
      object->SetSiblingIndex(std::min(filled[each.container]++, each.container->ChildCount() - 1));
    }
  }
}

}  // namespace engine
