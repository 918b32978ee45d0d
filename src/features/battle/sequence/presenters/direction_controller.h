// The closing shot of a battle: the places of the party, and a camera that moves around to its front.

#pragma once

#include "engine/camera/virtual_camera.h"
#include "features/battle/stage/map/battle_wave_position_view.h"

namespace battle {

class DirectionController : public engine::Component {
 public:
  void SetBase(const engine::Transform& base);
  // The first ally stands in front and the others behind it on both sides. Gimmicks are in the last row.
  StageMarker GetAllyTransform(int allyCount, int index) const;
  StageMarker GetGimickTransform(int index) const;
  // Starts the shot. The camera zooms out when `isWinnerCameraZoom` first emits true.
  void PlayWinner(engine::CameraBrain& brain, int allyCount, const rx::Observable<bool>& isWinnerCameraZoom);

 private:
  void Created() override;
  StageMarker StandAt(float x, float z) const;
  engine::Task<> Swing(int allyCount);
  engine::Task<> StartWinnerCameraZoom();

  engine::Ref<engine::VirtualCamera> virtualCamera{this, "virtualCamera"};
  engine::Setting<float> standSpacing{this, "standSpacing", 1.3f};
  engine::Setting<glm::vec3> cameraFrom{this, "cameraFrom", {3, 0.8f, -5.2f}};
  engine::Setting<glm::vec3> cameraTo{this, "cameraTo", {0.6f, 1.5f, -6.6f}};
  engine::Setting<float> distancePerAlly{this, "distancePerAlly", 0.6f};
  engine::Setting<float> lookAtHeight{this, "lookAtHeight", 1.85f};
  engine::Setting<float> swingDuration{this, "swingDuration", 2};
  engine::Setting<float> fieldOfView{this, "fieldOfView", 36};
  engine::Setting<float> winnerFovAdd{this, "winnerFovAdd", 6};
  engine::Setting<float> winnerFovAnimationDuration{this, "winnerFovAnimationDuration", 0.6f};
};

}  // namespace battle
