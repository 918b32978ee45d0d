// Moves objects under another parent, to draw them in front of it, while they keep following the one they had.

#pragma once

#include "engine/scene/scene_object.h"

namespace ui {

class UIParentChangeTransmission : public engine::Component {
 public:
  void SetTransmissionParent(engine::SceneObject& parent);  // before its first frame

  // `dest` is shown, hidden and destroyed with `src`; with `constraint` it also keeps its distance to it.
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
