/*
 * Copies the levels of the selected quality into the controls for frame rate and resolution.
 */
#include "features/home/settings/graphics_quality_selector.h"

#include "app/settings/configurations.h"
#include "features/home/settings/configuration_items.h"

namespace home {

GraphicsQualitySelector::GraphicsQualitySelector() = default;
GraphicsQualitySelector::~GraphicsQualitySelector() = default;

void GraphicsQualitySelector::Created() {
  subscriptions << quality->ObserveSelectedValue().Subscribe([this](const std::string& value) {
    const auto levels = app::LevelsOfQuality(value);
    // The levels of every selectable quality must contain the keys of both rows.
    frameRate->Import(levels.at(frameRate->Key()));
    resolution->Import(levels.at(resolution->Key()));
  });
}

}  // namespace home
