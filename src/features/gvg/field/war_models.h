// The models of the war field. Each is loaded once and copied for everything of its kind.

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

  // A copy, with its texture.
  engine::SceneObject& Place(engine::SceneObject& parent) const;
};

class WarModels {
 public:
  // The buildings and beasts that this war may have.
  engine::Task<> LoadAsync(const War& war);
  // In the colours of the player's side.
  static engine::Task<WarModel> LoadPlayerAsync(const Player& player);

  // One for most, and one for each life of a fortress; empty for what can't stand on the field.
  const std::vector<WarModel>& BuildingVariants(eMapObjType type) const;
  const WarModel& Beast(eBeastType type) const;

 private:
  engine::Task<> LoadBuilding(eMapObjType type);
  engine::Task<> LoadBeast(eBeastType type);

  std::map<eMapObjType, std::vector<WarModel>> buildings;
  std::map<eBeastType, WarModel> beasts;
};

}  // namespace gvg
