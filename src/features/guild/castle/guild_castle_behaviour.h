// The scene "guild_castle".

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}

namespace guild {

class GuildCastleView;

class GuildCastleBehaviour : public scene::RootBehaviour {
 public:
  GuildCastleBehaviour();
  ~GuildCastleBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<GuildCastleView> castleView{this, "castleView"};
};

}  // namespace guild
