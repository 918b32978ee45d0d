// The scene "character_portal": the ways to the equipment lists, jobs, awakening and the blacksmith.

#pragma once

#include "engine/ui/button.h"
#include "features/common/header/header_menu_view.h"
#include "features/common/unlocks/content_button_view.h"
#include "scene/navigation/root_behaviour.h"

namespace character {

class CharacterPortalRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::Button> characterListMenuButton{this, "characterListMenuButton"};
  engine::Ref<engine::Button> accessoryListMenuButton{this, "accessoryListMenuButton"};
  engine::Ref<engine::Button> informationButton{this, "informationButton"};
  engine::RefList<common::ContentButtonView> contentButtons{this, "contentButtons", 5};
};

}  // namespace character
