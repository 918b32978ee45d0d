// A beast on the field. It is hidden while the own side doesn't see it.

#pragma once

#include "features/gvg/field/war_models.h"

namespace gvg {

class BeastObject : public engine::Component {
 public:
  void Initialize(const ConstBeastPtr& shown, const WarModels& models);
  const ConstBeastPtr& GetBeast() const { return beast; }

 private:
  void LateUpdate() override;

  ConstBeastPtr beast;
  engine::Weak<engine::SceneObject> model;
};

}  // namespace gvg
