// Components that show in their own way whether a control can be used. They follow its interactable flag, whoever
// changes it; switched off, they show it as usable.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/layout_values.h"

namespace engine {
class CanvasGroup;
class Graphic;
class Selectable;
}  // namespace engine

namespace ui {

class InteractableToChangeBase : public engine::Component {
 public:
  ~InteractableToChangeBase() override;

 protected:
  InteractableToChangeBase();
  virtual void UpdateProcess(bool isInteractable) = 0;

  void Started() override;
  void LateUpdate() override;
  void Disabled() override { UpdateInteractable(true); }

 private:
  void UpdateInteractable(bool isInteractable);

  engine::Ref<engine::Selectable> source{this, "source", engine::OnSelf};  // by default the one beside it
  bool interactable = true;
};

// Fades everything in a group.
class InteractableToAlpha : public InteractableToChangeBase {
 public:
  InteractableToAlpha();

 private:
  void UpdateProcess(bool isInteractable) override;
  engine::Ref<engine::CanvasGroup> destination{this, "destination", engine::OnSelf};
};

class InteractableToChangeColor : public InteractableToChangeBase {
 public:
  InteractableToChangeColor();

 private:
  void UpdateProcess(bool isInteractable) override;
  engine::Ref<engine::Graphic> targetGraphic{this, "targetGraphic", engine::OnSelf};
  engine::Setting<engine::Color> enableColor{this, "enableColor", engine::kWhite};
  engine::Setting<engine::Color> disableColor{this, "disableColor", engine::Color{0.5f, 0.5f, 0.5f, 1}};
};

class InteractableToChangeMaterial : public InteractableToChangeBase {
 public:
  InteractableToChangeMaterial();

 private:
  void UpdateProcess(bool isInteractable) override;
  engine::RefList<engine::Graphic> targetGraphics{this, "targetGraphics", engine::InChildren};
  engine::Setting<engine::MaterialPtr> enableMaterial{this, "enableMaterial"}, disableMaterial{this, "disableMaterial"};
};

// Shows one set of objects or the other.
class InteractableToVisibility : public InteractableToChangeBase {
 private:
  void UpdateProcess(bool isInteractable) override;
  engine::RefList<engine::SceneObject> objectsOnIntractable{this, "objectsOnIntractable", 0};
  engine::RefList<engine::SceneObject> objectsOnNotIntractable{this, "objectsOnNotIntractable", 0};
};

}  // namespace ui
