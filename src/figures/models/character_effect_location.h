// The attach points of a model: child nodes that are found by name.

#pragma once

#include <array>

#include "engine/scene/scene_object.h"
#include "figures/models/character_kinds.h"

namespace figures {

class CharacterEffectLocation : public engine::Component {
 public:
  // A missing effect or extension point returns the root and logs a warning; any other missing point throws
  // ArgumentError.
  engine::SceneObject& GetLocation(LocationType type);
  bool IsActiveLocation(LocationType type);
  std::vector<engine::SceneObject*> GetLocationList();

  // The position of the status display in world coordinates.
  glm::vec3 StatusPosition();

  // Detaches all effects from the model, so that they stay in place.
  void DetachEffects();

  // Copies the names of the attach points from one model to another.
  static void CopyStatus(CharacterEffectLocation& to, CharacterEffectLocation& from);

 private:
  // In the order of LocationType.
  using NodeName = engine::Setting<std::string>;
  NodeName root{this, "root", "root"}, spineCenter{this, "spineCenter", "spine"}, head{this, "head", "head"};
  NodeName effect01{this, "effect01", "effect01"}, effect02{this, "effect02", "effect02"},
      effect03{this, "effect03", "effect03"}, effect04{this, "effect04", "effect04"},
      effect05{this, "effect05", "effect05"};
  NodeName weakPoint01{this, "weakPoint01", "neck"};

  // The parents of the extension points, which are created on demand.
  NodeName parentExtension01{this, "parentExtension01"}, parentExtension02{this, "parentExtension02"};
  engine::Setting<glm::vec3> offsetExtension01{this, "offsetExtension01", glm::vec3(0)},
      offsetExtension02{this, "offsetExtension02", glm::vec3(0)};

  engine::Setting<glm::vec3> statusOffset{this, "statusOffset", glm::vec3(0)};

  void Created() override { FindNodes(); }
  void FindNodes();
  engine::Weak<engine::SceneObject>& NodeOf(LocationType type);
  engine::SceneObject& MakeExtension(LocationType type);

  std::array<engine::Weak<engine::SceneObject>, kLocationTypeCount> nodes;
  bool hasFoundNodes = false;
};

}  // namespace figures
