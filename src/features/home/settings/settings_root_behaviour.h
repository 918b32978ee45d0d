// The settings screen. Volumes are heard while the player changes them; everything else holds from the moment they
// leave, wherever they go, or close the client.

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

 private:
  void Save() const;

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ConfigurationWindow> configurationWindow{this, "configurationWindow"};
};

}  // namespace home
