// A monster with several forms: each shows other nodes of its model.

#pragma once

#include "engine/scene/scene_object.h"

namespace figures {

class MeshRendererController;

class FormChangeView : public engine::Component {
 public:
  int GetFormCount() const { return static_cast<int>(forms->size()); }
  // Counted from 0; any other is an ArgumentOutOfRange.
  virtual void SetForm(int form);
  virtual void SetMeshRendererController(MeshRendererController&) {}

 private:
  // For each form, the names of the nodes that it shows. Those of the other forms are hidden.
  engine::Setting<std::vector<std::vector<std::string>>> forms{this, "forms"};
};

// Each form also glows in its own way.
class FormChangeMatarialView : public FormChangeView {
 public:
  void SetForm(int form) override;
  void SetMeshRendererController(MeshRendererController& controller) override;

 private:
  engine::Setting<std::vector<glm::vec2>> emissions{this, "emissions"};  // the least and the most, for each form
  engine::Weak<MeshRendererController> renderers;
};

}  // namespace figures
