// The models of the war field. Each is loaded once, and copied for every object that uses it.

#pragma once

#include <map>

#include "engine/graphics/texture.h"
#include "engine/scene/scene_object.h"
#include "engine/task/task.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {

struct WarModel {
  std::shared_ptr<const engine::SceneObject> prefab;
  engine::TexturePtr texture;

  // Creates a copy with its texture.
  engine::SceneObject& Place(engine::SceneObject& parent) const;
};

class WarModels {
 public:
  // Loads all buildings and beasts that this war may have.
  engine::Task<> LoadAsync(const War& war);
  // The model has the colours of the player's side.
  static engine::Task<WarModel> LoadPlayerAsync(const Player& player);

  // The models of a building type: one for most, one per life for a fortress, none for types that can't stand on the
  // field.
  const std::vector<WarModel>& BuildingVariants(eMapObjType type) const;
  const WarModel& Beast(eBeastType type) const;

 private:
  engine::Task<> LoadBuilding(eMapObjType type);
  engine::Task<> LoadBeast(eBeastType type);

  std::map<eMapObjType, std::vector<WarModel>> buildings;
  std::map<eBeastType, WarModel> beasts;
};

}  // namespace gvg
