// The settings for the graphics. Selecting a quality sets its frame rate and resolution, which the player can then
// change.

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
  // Imported in this order, so that the quality doesn't overwrite the player's frame rate and resolution.
  engine::Ref<ConfigurationItemByRadioButton> quality{this, "quality"};
  engine::Ref<ConfigurationItemBySlider> frameRate{this, "frameRate"}, resolution{this, "resolution"};
};

}  // namespace home
