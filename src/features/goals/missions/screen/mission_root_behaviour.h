// The scene "mission".

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}

namespace goals {

class MissionView;

class MissionRootBehaviour : public scene::RootBehaviour {
 public:
  // Defined in the .cpp, which includes the view's own header, so that the declaration of
  // MissionView above is enough here.
  MissionRootBehaviour();
  ~MissionRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<MissionView> missionView{this, "missionView"};
};

}  // namespace goals
