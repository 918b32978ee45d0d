// The hub's button for the important missions, with the progress of the current group and a pointer for new players. It
// is hidden if no group is in progress.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine
namespace goals {
class Mission;
}
namespace ui {
class BadgeView;
}

namespace home {

class FieldMenuButtonImportantMissionView : public engine::Component {
 public:
  FieldMenuButtonImportantMissionView();
  ~FieldMenuButtonImportantMissionView() override;

  void SetMission(const goals::Mission& mission);
  rx::Observable<rx::Unit> ObserveClick() const;
  // Shows the pointer: permanently for the first groups, and for a short time for later ones.
  void SetGuide();

 private:
  void Created() override;
  engine::Task<> HideGuideAfter(float seconds);

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> clearCountText{this, "clearCountText"};
  engine::Ref<engine::Image> progress{this, "progress"};
  engine::Ref<ui::BadgeView> badge{this, "badge"};
  engine::Ref<engine::SceneObject> guide{this, "guide"};
  uint32_t groupId = 0;
};

}  // namespace home
