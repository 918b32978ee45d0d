// Moves objects to another parent, so that they are drawn in front of it, while they still follow their original
// parent.

#pragma once

#include "engine/scene/scene_object.h"

namespace ui {

class UIParentChangeTransmission : public engine::Component {
 public:
  void SetTransmissionParent(engine::SceneObject& parent);  // call it before the first frame

  // Shows, hides and destroys `dest` together with `src`. With `constraint`, it also keeps its distance.
  static rx::Disposable Transmission(engine::SceneObject& src, engine::SceneObject& dest, bool constraint);

 private:
  struct Target : engine::Block {
    engine::Ref<engine::SceneObject> newParent{this, "newParent", engine::Optional};
    engine::Setting<bool> positionConstraint{this, "positionConstraint"};
    engine::RefList<engine::SceneObject> myTransforms{this, "myTransforms"};
  };

  void Started() override;
  void Move(engine::SceneObject& object, const Target& target);

  engine::Blocks<Target> targets{this, "targets"};
  bool isStarted = false;
};

}  // namespace ui
