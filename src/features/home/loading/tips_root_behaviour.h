// The scene "tips", which shows tips while a stage of the first play loads.

#pragma once

#include "features/home/loading/tips_view.h"
#include "scene/navigation/root_behaviour.h"

namespace home {

class TipsRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene&) override {
    tipsRoot->Setup();
    return engine::Finished();
  }

 private:
  engine::Ref<TipsView> tipsRoot{this, "tipsRoot"};
};

}  // namespace home
