// The scene "season_pass".

#pragma once

#include "app/clock/clock.h"
#include "scene/args/economy_args.h"
#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}
namespace pmaster {
class SeasonPass;
}
namespace ui {
class ScreenTap;
}

namespace economy {

class SeasonPosterView;
class SeasonStepListView;

class SeasonPassRootBehaviour : public scene::RootBehaviour {
 public:
  SeasonPassRootBehaviour();
  ~SeasonPassRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void FollowTheClock(const pmaster::SeasonPass& season);
  // Needs `arg` and a list that has been set up, so StartAsync runs it last.
  engine::Task<> Visit(uint32_t seasonId);
  engine::Task<> OpenMissions(scene::MissionArgs::Restore restoreData);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  // StartAsync activates exactly one of these, depending on whether a season was found.
  engine::Ref<engine::SceneObject> content{this, "content"}, emptyObject{this, "emptyObject"};
  engine::Ref<SeasonPosterView> posterView{this, "posterView"};
  engine::Ref<SeasonStepListView> stepListView{this, "stepListView"};
  engine::Ref<ui::ScreenTap> screenTap{this, "screenTap"};
  // Null until StartAsync assigns it. It is shared with the scene, so changes to it outlast this
  // object as long as the scene holds it.
  std::shared_ptr<scene::SeasonPassArgs> arg;
};

}  // namespace economy
