// The scenes "guild_history", "guild_warehouse" and "guild_achievements", which have the same frame with different
// contents.

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}

namespace guild {

class GuildMenuContentsBehaviour : public scene::RootBehaviour {
 public:
  GuildMenuContentsBehaviour();
  ~GuildMenuContentsBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::SceneObject> content{this, "content"};
};

}  // namespace guild
