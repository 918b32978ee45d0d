// The figure of one participant. It follows the position of the player in the model, and turns in the walking
// direction.

#pragma once

#include "engine/animation/animator.h"
#include "engine/graphics/renderer.h"
#include "engine/rx/subject.h"
#include "engine/scene/scene_object.h"
#include "features/gvg/field/effects/gvg_effect_controller.h"
#include "features/gvg/field/objects/info_plate.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {

class PlayerController : public engine::Component {
 public:
  void Initialize(const ConstPlayerPtr& shown, InfoPlate& plate, GvGEffectController& effects);

  const ConstPlayerPtr& GetPlayer() const { return player; }
  InfoPlate& Plate() const { return *plate; }
  // Emit when the player in the model gets a new target, and when it arrives there.
  rx::Observable<rx::Unit> ObserveMoveStart() const { return moveStarts; }
  rx::Observable<rx::Unit> ObserveStopped() const { return stops; }

  void SetCurrentPos();
  void LookAt(const glm::vec3& point);

 private:
  void Update() override;
  void LateUpdate() override;
  void Destroyed() override;

  engine::Task<> LoadModel();
  void ShowInfo();
  void Turn();
  void Animate();
  void ShowDash(bool isDashing);
  void FaceBattle();

  engine::Ref<engine::MeshRenderer> view{this, "view"};  // the coloured mark of its side, on the ground
  ConstPlayerPtr player;
  engine::Weak<InfoPlate> plate;
  engine::Weak<GvGEffectController> effects;
  engine::Weak<engine::SceneObject> model;
  rx::SerialDisposable loading;  // loads the player's current model
  figures::PlayingEffectPtr dashEffect;
  bool isDashing = false;
  float fromYaw = 225, toYaw = 225, turned = 1;  // the progress of the turn, from 0 to 1
  rx::Subject<rx::Unit> moveStarts, stops;
};

}  // namespace gvg
