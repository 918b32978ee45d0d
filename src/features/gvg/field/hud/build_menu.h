// The two buttons beside a building that is being placed.

#pragma once

#include <optional>
#include <string>

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace gvg {

class BuildMenu : public engine::Component {
 public:
  // Shows or hides the hint that the building can be dragged.
  void SetMovable(bool isMovable) { dragHint->Object().SetActive(isMovable); }
  // Shows the buttons over a point of the field. `refusal` says why nothing can be built there.
  void Show(const glm::vec3& point, const std::optional<std::string>& refusal);
  void Hide() { Object().SetActive(false); }
  rx::Observable<rx::Unit> ObserveBuild() const { return build->ObserveClick(); }
  engine::Button& CancelButton() const { return *cancel; }

 private:
  void LateUpdate() override;

  engine::Ref<engine::Button> build{this, "build"}, cancel{this, "cancel"};
  engine::Ref<engine::Text> dragHint{this, "dragHint"}, refusalText{this, "refusalText"};
  glm::vec3 place{0};
};

}  // namespace gvg
