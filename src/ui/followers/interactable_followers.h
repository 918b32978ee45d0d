// Components that show whether a control can be used. They follow its interactable flag. While they are disabled, they
// show it as usable.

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

  engine::Ref<engine::Selectable> source{this, "source", engine::OnSelf};  // the control on the same object by default
  bool interactable = true;
};

// Changes the alpha of a canvas group.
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

// Shows one of two sets of objects.
class InteractableToVisibility : public InteractableToChangeBase {
 private:
  void UpdateProcess(bool isInteractable) override;
  engine::RefList<engine::SceneObject> objectsOnIntractable{this, "objectsOnIntractable", 0};
  engine::RefList<engine::SceneObject> objectsOnNotIntractable{this, "objectsOnNotIntractable", 0};
};

}  // namespace ui
