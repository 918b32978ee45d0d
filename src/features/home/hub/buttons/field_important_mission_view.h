// The hub's button for the main missions: how many of the current group are cleared, and a pointer for new players.
// Hidden without a group in progress.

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
  // The pointer stays for the first groups, and shows for a moment for later ones.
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
