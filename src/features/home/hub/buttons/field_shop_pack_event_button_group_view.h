// Two temporary shortcuts: to a daily pack with an uncollected reward, and to the event scene while it has a game.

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
