// How a layout places the declared parts of a view in its rows and columns:
//
//   "@row": [ "icon", { "@part": "name", "@style": "heading" }, { "term": "Shop/SoldOut" } ]
//
// Parts are built from their declarations first and moved to their places when all of them are there.

#pragma once

#include <string>
#include <vector>

#include "engine/scene/layout.h"

namespace engine {

class FieldOwner;
class SceneObject;

class Arrangement {
 public:
  // Claims the items that name parts of this view, and moves what they say about each part under the part's name. Other
  // names are left to the views inside it.
  Layout Bind(const FieldOwner& view, const Layout& layout);

  static bool NamesPart(const Layout& item) { return item.IsText() || item["@part"]; }
  // Each becomes the container's next child, ahead of the children that nobody placed.
  void AddPart(SceneObject& container, const Layout& item);
  void AddObject(SceneObject& container, SceneObject& object);

  // Those from `first` on, which are forgotten then.
  void MoveToPlaces(size_t first = 0);
  size_t PlacedCount() const { return placed.size(); }

 private:
  struct Placed {
    SceneObject* container;
    SceneObject* object;  // or:
    const FieldOwner* view = nullptr;
    std::string path = {};
  };

  std::vector<const FieldOwner*> views;
  std::vector<Placed> placed;
};

}  // namespace engine
