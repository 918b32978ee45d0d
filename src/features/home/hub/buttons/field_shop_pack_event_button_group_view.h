// Two shortcuts that come and go: to a daily pack whose reward is waiting, and to the event scene while it has an
// event.

#pragma once

#include "features/home/hub/buttons/field_scene_jump_button.h"

namespace home {

class FieldShopPackEventButtonGroupView : public engine::Component {
 private:
  void Started() override;
  void Refresh();

  engine::Ref<FieldSceneJumpButton> shopPackButton{this, "shopPackButton"};
  engine::Ref<FieldSceneJumpButton> eventMissionButton{this, "eventMissionButton"};
};

}  // namespace home
