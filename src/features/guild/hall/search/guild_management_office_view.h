// The menu for players without a guild: search for one, or found one.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"

namespace guild {

class GuildManagementOfficeView : public engine::Component {
 public:
  void ShowSearchBadge(bool isShow) { badgeSearchButton->SetActive(isShow); }
  // Shows how much combat power the player has lost by leaving their guild.
  engine::Task<> ShowPowerDialog(uint32_t beforePower);

 private:
  void Created() override;

  engine::Ref<engine::SceneObject> badgeSearchButton{this, "badgeSearchButton"};
  engine::Ref<engine::Button> buttonSearch{this, "buttonSearch"}, buttonFormed{this, "buttonFormed"};
};

}  // namespace guild
