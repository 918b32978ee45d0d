// The scenes "guild_management_office" and "guild_search".

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}

namespace guild {

class GuildManagementOfficeView;
class GuildSearchView;

class GuildFormationApplyBehaviour : public scene::RootBehaviour {
 public:
  GuildFormationApplyBehaviour();
  ~GuildFormationApplyBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Task<> StartOffice(scene::Scene& scene);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<GuildManagementOfficeView> managementOfficeView{this, "managementOfficeView"};
  engine::Ref<GuildSearchView> searchView{this, "searchView"};
};

}  // namespace guild
