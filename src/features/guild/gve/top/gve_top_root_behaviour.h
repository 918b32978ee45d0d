// The scene "gve_top": the guild contest, shown over the guild's square. It regularly asks the server for the contest's
// state.

#pragma once

#include "features/guild/gve/rules/gve_schedule.h"
#include "features/guild/gve/top/gve_top_direction.h"
#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}
namespace home {
class FieldGuildScene;
}

namespace guild {

class GvETopBattleButtonView;
class GvETopInfoWindowView;
class GvETopMenuView;

class GvETopRootBehaviour : public scene::RootBehaviour {
 public:
  GvETopRootBehaviour();
  ~GvETopRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void FollowTheClock();
  engine::Task<> UpdateGveTop();

  engine::Ref<home::FieldGuildScene> square{this, "square"};
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::SceneObject> gveTopView{this, "gveTopView"};  // contains the elements below
  engine::Ref<GvETopInfoWindowView> informationWindow{this, "informationWindow"};
  engine::Ref<GvETopMenuView> gveMenu{this, "gveMenu"};
  engine::Ref<GvETopBattleButtonView> battleButton{this, "battleButton"};

  GvESchedule gveSchedule;
  GvETopDirection direction;
};

}  // namespace guild
