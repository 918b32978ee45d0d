// The settings screen. Volumes are heard while the player changes them; everything else holds from the moment they
// leave.

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}

namespace home {

class ConfigurationWindow;

class SettingsRootBehaviour : public scene::RootBehaviour {
 public:
  SettingsRootBehaviour();
  ~SettingsRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;
  void Save() const;

 private:
  engine::Ref<common::HeaderMenuView> header;
  engine::Ref<ConfigurationWindow> configurationWindow;
};

// Has the screen save when the player goes anywhere. Nothing is saved before there is something to see.
class SettingsScene : public scene::Scene {
 public:
  using Scene::Scene;
  engine::Task<> PostAsync(scene::RootBehaviour& root) override;
  rx::Observable<scene::TransitionArg> ObserveTransition() override;

 private:
  engine::Weak<SettingsRootBehaviour> screen;
};

}  // namespace home
