// The settings screen. Volumes change at once; other settings are applied and saved when the player leaves the screen
// or closes the client.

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
