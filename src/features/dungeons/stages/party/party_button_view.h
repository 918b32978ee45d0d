// The party button of the dungeon screens: whether the player is in a party or waiting for one, and for how long.

#pragma once

#include "engine/effects/particle_system.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/social/party_menu/party_controller.h"
#include "ui/buttons/badge_view.h"

namespace dungeons {

class PartyButtonView : public engine::Component {
 private:
  void Started() override;
  void Refresh();
  engine::Task<> Open();

  engine::Ref<engine::Button> partyButton{this, "partyButton"};
  engine::Ref<engine::Image> statusImage{this, "statusImage"};
  engine::Ref<engine::Text> statusText{this, "statusText"}, timeText{this, "timeText"};
  engine::Ref<engine::ParticleSystem> matchingEffect{this, "matchingEffect"};
  engine::Ref<engine::SceneObject> rootLock{this, "rootLock"};
  engine::Ref<ui::BadgeView> badge{this, "badge"};
  social::PartyController partyMenu;
};

}  // namespace dungeons
