// Describes the positions and the animations of visitors at a summon item. A component of its model. Motions are paths.

#pragma once

#include "engine/scene/scene_object.h"
#include "figures/data/data_fields.h"

namespace home {

struct SummonItemCharaDirection {
  std::string charaAnime;
  std::string itemBlendAnime;  // a motion of the item while this visitor is there
  std::string effect;          // an inactive child of the model with a VfxInstance; a copy plays at the visitor
  int triggerStart = 1;
  glm::vec3 offsetPosition{0};
  DATA_FIELDS(charaAnime, itemBlendAnime, effect, triggerStart, offsetPosition)
};

// The motions for one combination of visitors.
struct SummonItemDirection {
  int no = 1;
  std::vector<SummonItemCharaDirection> charas;  // by position
  DATA_FIELDS(no, charas)
};

class SummonItemReferencer : public engine::Component {
 public:
  // Positions start at 1. Both functions return null if the model lacks the position.
  engine::SceneObject* GetCharaPosition(int position) const;
  const SummonItemCharaDirection* GetCharaDirection(int pattern, int position) const;

  engine::Setting<std::string> itemAnime{this, "itemAnime"};  // the item's motion while it has visitors
  engine::Setting<glm::vec3> shadowOffset{this, "shadowOffset", {0, 0.05f, 0}};
  engine::Setting<glm::vec2> shadowSize{this, "shadowSize", {0, 0}};

 private:
  engine::RefList<engine::SceneObject> charaPos{this, "charaPos"};
  engine::Setting<std::vector<SummonItemDirection>> directions{this, "directions"};
};

}  // namespace home
