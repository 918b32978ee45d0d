// A row of the settings screen, with a setting's name and its control. Settings are saved as texts under the keys of
// app/settings/configurations.h. The layout selects one of them:
//
//   { "@type": "ConfigurationItemByToggle", "key": "BattleResultAuto" }

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Text;
class Toggle;
}  // namespace engine

namespace ui {
class RadioButtonGroup;
class SliderWithButton;
}  // namespace ui

namespace home {

class ConfigurationItem : public engine::Component {
 public:
  ConfigurationItem();
  ~ConfigurationItem() override;

  const std::string& Key() const { return key; }
  virtual void Import(const std::string& value) = 0;
  virtual std::string Export() const = 0;

 protected:
  void Created() override;

 private:
  engine::Setting<std::string> key{this, "key"};
  engine::Ref<engine::Text> label{this, "label"};
};

// A whole number.
class ConfigurationItemBySlider : public ConfigurationItem {
 public:
  ConfigurationItemBySlider();
  ~ConfigurationItemBySlider() override;
  void Import(const std::string& value) override;
  std::string Export() const override;

  ui::SliderWithButton& Slider() const;

 private:
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
};

// A choice between a few values.
class ConfigurationItemByRadioButton : public ConfigurationItem {
 public:
  ConfigurationItemByRadioButton();
  ~ConfigurationItemByRadioButton() override;
  void Import(const std::string& value) override;
  std::string Export() const override;

  // Emits the current value, then each change.
  rx::Observable<std::string> ObserveSelectedValue() const;

 private:
  engine::Ref<ui::RadioButtonGroup> radioButtonGroup{this, "radioButtonGroup"};
};

// The value is "On" or "Off".
class ConfigurationItemByToggle : public ConfigurationItem {
 public:
  ConfigurationItemByToggle();
  ~ConfigurationItemByToggle() override;
  void Import(const std::string& value) override;
  std::string Export() const override;

 private:
  engine::Ref<engine::Toggle> toggle{this, "toggle"};
};

}  // namespace home
