// A beast that stands on the field. It is hidden while the own side doesn't see it.

#pragma once

#include "features/gvg/field/war_models.h"

namespace gvg {

class BeastObject : public engine::Component {
 public:
  void Initialize(const BeastPtr& shown, const WarModels& models);
  const BeastPtr& GetBeast() const { return beast; }

 private:
  void LateUpdate() override;

  BeastPtr beast;
  engine::Weak<engine::SceneObject> model;
};

}  // namespace gvg
