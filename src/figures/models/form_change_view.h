// A monster with several forms. Each form shows certain nodes of its model.

#pragma once

#include "engine/scene/scene_object.h"

namespace figures {

class MeshRendererController;

class FormChangeView : public engine::Component {
 public:
  int GetFormCount() const { return static_cast<int>(forms->size()); }
  // Counts from 0; throws ArgumentOutOfRange for an invalid form.
  virtual void SetForm(int form);
  virtual void SetMeshRendererController(MeshRendererController&) {}

 private:
  // For each form, the names of its nodes. Nodes of the other forms are hidden.
  engine::Setting<std::vector<std::vector<std::string>>> forms{this, "forms"};
};

// Also changes the emission of the materials with the form.
class FormChangeMatarialView : public FormChangeView {
 public:
  void SetForm(int form) override;
  void SetMeshRendererController(MeshRendererController& controller) override;

 private:
  engine::Setting<std::vector<glm::vec2>> emissions{this, "emissions"};  // minimum and maximum for each form
  engine::Weak<MeshRendererController> renderers;
};

}  // namespace figures
