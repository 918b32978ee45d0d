// The figure of one participant. The model moves the player; the figure stands where the model says and turns to where
// it is going.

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
  // The model has given it a new target, or it has arrived there.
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

  engine::Ref<engine::MeshRenderer> view{this, "view"};  // the mark of its side, at its feet
  ConstPlayerPtr player;
  engine::Weak<InfoPlate> plate;
  engine::Weak<GvGEffectController> effects;
  engine::Weak<engine::SceneObject> model;
  rx::SerialDisposable loading;  // the latest model
  figures::PlayingEffectPtr dashEffect;
  bool isDashing = false;
  float fromYaw = 225, toYaw = 225, turned = 1;  // turned: from 0 to 1
  rx::Subject<rx::Unit> moveStarts, stops;
};

}  // namespace gvg
