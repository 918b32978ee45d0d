// The pages of the settings screen. The layout defines their settings.

#pragma once

#include "app/settings/configurations.h"
#include "engine/scene/component.h"

namespace ui {
class TabGroup;
}

namespace home {

class DataInheritInputPasswordFrom;
class DataInheritInputPasswordResultDialog;

class ConfigurationWindow : public engine::Component {
 public:
  ConfigurationWindow();
  ~ConfigurationWindow() override;

  void Import(const app::Configurations& values);
  // Returns the current settings. Those without a control keep their imported value.
  app::Configurations Export() const;

 protected:
  void Created() override;

 private:
  engine::Ref<ui::TabGroup> tabGroup{this, "tabGroup"};
  engine::Template<DataInheritInputPasswordResultDialog> inheritInputPasswordResultDialog{
      this, "inheritInputPasswordResultDialog"};
  app::Configurations imported;
};

}  // namespace home
