// The scene "character_create": in the first play, the provisional player gets a job and a name and is logged in.

#pragma once

#include "features/character/growth/creation/character_create_view.h"
#include "features/common/header/header_menu_view.h"
#include "scene/navigation/root_behaviour.h"

namespace character {

class CharacterCreateRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Task<> Create();
  engine::Task<> CreatePlayer();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<CharacterCreateView> characterCreateView{this, "characterCreateView"};
  uint64_t playerId = 0;
  bool isRegistered = false;  // then only the login is left to try again
};

}  // namespace character
