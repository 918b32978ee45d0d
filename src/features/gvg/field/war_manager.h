// The own player's orders, and what the field does about the war's events.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/sound/sound_device.h"
#include "features/gvg/field/map_obj_builder.h"
#include "features/gvg/field/rules/a_star_pathfinding.h"

namespace gvg {

class WarManager : public engine::Component {
 public:
  // Once the builder has loaded.
  void Initialize(MapObjBuilder& objects);

  AStarPathfinding& Astar() const { return *astar; }

  // These two do nothing while the player fights or waits for a penalty to end.
  void SendPosition(const glm::vec3& target) const;
  void SendDash(bool enable) const;

  void SetTapIcon(const glm::vec3& point);
  void HideTapIcon() { tapIcon->SetActive(false); }

 private:
  void Update() override;
  void Destroyed() override { playingSePlayback.Stop(); }
  void InitializeMap();
  void ShowProduction();
  // The worst state among the buildings on the screen.
  int FindAlarm() const;

  engine::Ref<engine::SceneObject> tapIcon{this, "tapIcon"};
  engine::Weak<MapObjBuilder> objects;
  std::unique_ptr<AStarPathfinding> astar;
  std::optional<BuildingMaterial> beforeMaterials;
  engine::Playback playingSePlayback;
  int playingSe = 0;
};

}  // namespace gvg
