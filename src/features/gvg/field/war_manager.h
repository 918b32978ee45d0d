// Sends the own player's orders, and updates the field when events arrive.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/sound/sound_device.h"
#include "features/gvg/field/map_obj_builder.h"
#include "features/gvg/field/rules/a_star_pathfinding.h"

namespace gvg {

class WarManager : public engine::Component {
 public:
  // Call it once `objects` has loaded.
  void Initialize(MapObjBuilder& objects);

  AStarPathfinding& Astar() const { return *astar; }

  // SendPosition and SendDash do nothing while the player fights or has a penalty.
  void SendPosition(const glm::vec3& target) const;
  void SendDash(bool enable) const;

  void SetTapIcon(const glm::vec3& point);
  void HideTapIcon() { tapIcon->SetActive(false); }

 private:
  void Update() override;
  void Destroyed() override { playingSePlayback.Stop(); }
  void InitializeMap();
  void ShowProduction();
  // Returns the worst state among the buildings on the screen.
  int FindAlarm() const;

  engine::Ref<engine::SceneObject> tapIcon{this, "tapIcon"};
  engine::Weak<MapObjBuilder> objects;
  std::unique_ptr<AStarPathfinding> astar;
  std::optional<BuildingMaterial> beforeMaterials;
  engine::Playback playingSePlayback;
  int playingSe = 0;
};

}  // namespace gvg
