// The scene "dungeon_holybeast": the guild's holy beasts. The leader or a deputy summons one, and parties of members
// fight it.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/guild/raid/dungeon_holy_beast_view.h"
#include "features/guild/raid/requests/guild_holy_beast_repository.h"
#include "features/social/party_menu/party_controller.h"
#include "scene/args/dungeon_args.h"
#include "scene/navigation/root_behaviour.h"

namespace guild {

class DungeonHolyBeastRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void ConnectBack(scene::Scene& scene);
  void ShowContent();
  engine::Task<> Follow(dungeons::StageEvent event);
  engine::Task<bool> Summon(dungeons::StagePtr stage);
  engine::Task<> GoToStage(dungeons::StagePtr stage);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<DungeonHolyBeastView> dungeonView{this, "dungeonView"};

  std::shared_ptr<scene::DungeonSceneParameter> arg;
  GuildHolyBeastRepository raids;
  dungeons::Dungeon dungeon;
  rx::Subject<rx::Unit> back;
  dungeons::BackCommandByObservable backCommand{back};
  social::PartyController partyMenu;
};

}  // namespace guild
