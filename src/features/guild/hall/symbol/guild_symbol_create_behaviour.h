// The scenes "guild_formed_before", which founds a guild, and "guild_formed_after", which changes its symbol.

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}

namespace guild {

class GuildSymbolEditView;

class GuildSymbolCreateBehaviour : public scene::RootBehaviour {
 public:
  GuildSymbolCreateBehaviour();
  ~GuildSymbolCreateBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<GuildSymbolEditView> symbolEditView{this, "symbolEditView"};
};

}  // namespace guild
