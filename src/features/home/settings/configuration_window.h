// All settings, on a few pages. Its layout says what is on them.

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
  // As the player has them now. What has no control stays as it was imported.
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
