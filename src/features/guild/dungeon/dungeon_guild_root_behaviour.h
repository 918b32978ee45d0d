// The scene "dungeon_guild": the dungeons that the members open and fight together, listed by area. The state is loaded
// again each time an area or the list opens, as other members change it.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/dungeons/menu/area_list/dungeon_area_list_view.h"
#include "features/guild/dungeon/dungeon_guild_area_detail_view.h"
#include "net/request_option.h"
#include "scene/args/dungeon_args.h"
#include "scene/navigation/root_behaviour.h"

namespace guild {

class DungeonGuildRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  using TopPtr = std::shared_ptr<const proto::GuildDungeonTop>;

  engine::Task<bool> Load(net::RequestOption option = {});  // false if refused
  void SetGuildDungeonTop(const TopPtr& value);
  engine::Task<> Reload(net::RequestOption option = {});  // and updates the shown list or area

  void OpenAreas();
  void ShowList(uint32_t areaId, glm::vec2 scrollPosition);
  engine::Task<> OpenArea(dungeons::AreaPtr area);
  void ShowArea(const GuildAreaPtr& area);
  engine::Task<> ReturnToList();

  engine::Task<> Start();
  engine::Task<> Reset();
  engine::Task<> Giveup();
  engine::Task<> ShowResult(TopPtr reply, std::string message);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<dungeons::DungeonAreaListView> areaListView{this, "areaListView"};
  engine::Ref<DungeonGuildAreaDetailView> areaDetailView{this, "areaDetailView"};

  std::shared_ptr<scene::DungeonSceneParameter> arg;
  TopPtr top;
  dungeons::Dungeon dungeon;
};

}  // namespace guild
