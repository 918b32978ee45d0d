// Where a player without a guild begins: look for one, or found one.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"

namespace guild {

class GuildManagementOfficeView : public engine::Component {
 public:
  void ShowSearchBadge(bool isShow) { badgeSearchButton->SetActive(isShow); }
  // Tells what the player has lost with the guild that they left.
  engine::Task<> ShowPowerDialog(uint32_t beforePower);

 private:
  void Created() override;

  engine::Ref<engine::SceneObject> badgeSearchButton{this, "badgeSearchButton"};
  engine::Ref<engine::Button> buttonSearch{this, "buttonSearch"}, buttonFormed{this, "buttonFormed"};
};

}  // namespace guild
