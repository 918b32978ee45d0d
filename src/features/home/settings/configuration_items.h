// One line of the settings screen: the name of a setting and a control for it. Settings are texts under fixed names,
// see app/settings/configurations.h; the layout says which one it is:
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

// One of a few.
class ConfigurationItemByRadioButton : public ConfigurationItem {
 public:
  ConfigurationItemByRadioButton();
  ~ConfigurationItemByRadioButton() override;
  void Import(const std::string& value) override;
  std::string Export() const override;

  // The choice now, and each that follows it.
  rx::Observable<std::string> ObserveSelectedValue() const;

 private:
  engine::Ref<ui::RadioButtonGroup> radioButtonGroup{this, "radioButtonGroup"};
};

// "On" or "Off".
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
