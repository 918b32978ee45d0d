// How much is drawn: another quality brings its own frame rate and resolution, and the player may change these again.

#pragma once

#include "engine/scene/component.h"

namespace home {

class ConfigurationItemByRadioButton;
class ConfigurationItemBySlider;

class GraphicsQualitySelector : public engine::Component {
 public:
  GraphicsQualitySelector();
  ~GraphicsQualitySelector() override;

 protected:
  void Created() override;

 private:
  // In this order they are filled in, so what the player chose for the latter two remains.
  engine::Ref<ConfigurationItemByRadioButton> quality{this, "quality"};
  engine::Ref<ConfigurationItemBySlider> frameRate{this, "frameRate"}, resolution{this, "resolution"};
};

}  // namespace home
