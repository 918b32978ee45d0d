// Places a view's declared parts in the rows and columns of its layout:
//
//   "@row": [ "icon", { "@part": "name", "@style": "heading" }, { "term": "Event/SoldOut" } ]
//
// Parts are created in the order of their declaration, and moved to their places once all exist.

#pragma once

#include <string>
#include <vector>

#include "engine/scene/layout.h"

namespace engine {

class FieldOwner;
class SceneObject;

class Arrangement {
 public:
  // Claims the items that name parts of this view, and moves their settings to the parts. Unknown names are left to the
  // views inside.
  Layout Bind(const FieldOwner& view, const Layout& layout);

  static bool NamesPart(const Layout& item) { return item.IsText() || item["@part"]; }
  // Makes each part the container's next child, before children without a place.
  void AddPart(SceneObject& container, const Layout& item);
  void AddObject(SceneObject& container, SceneObject& object);

  // Moves the parts from index `first` on, and forgets them.
  void MoveToPlaces(size_t first = 0);
  size_t PlacedCount() const { return placed.size(); }

 private:
  struct Placed {
    SceneObject* container;
    SceneObject* object;  // one of these two is set
    const FieldOwner* view = nullptr;
    std::string path = {};
  };

  std::vector<const FieldOwner*> views;
  std::vector<Placed> placed;
};

}  // namespace engine
