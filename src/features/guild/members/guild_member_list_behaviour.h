// The scene "guild_members".

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}

namespace guild {

class GuildMembersView;

class GuildMemberListBehaviour : public scene::RootBehaviour {
 public:
  GuildMemberListBehaviour();
  ~GuildMemberListBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<GuildMembersView> membersView{this, "membersView"};
};

}  // namespace guild
