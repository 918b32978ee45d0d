#include "ui/settings/graphics_quality_selector.h"

#include "app/settings/configurations.h"
#include "ui/settings/configuration_items.h"

namespace ui {

GraphicsQualitySelector::GraphicsQualitySelector()
    : quality(this, "quality"), frameRate(this, "frameRate"), resolution(this, "resolution") {}
GraphicsQualitySelector::~GraphicsQualitySelector() = default;

void GraphicsQualitySelector::Created() {
  subscriptions << quality->ObserveSelectedValue().Subscribe([this](const std::string& value) {
    const auto levels = app::LevelsOfQuality(value);
    frameRate->Import(levels.at(frameRate->Key()));
    resolution->Import(levels.at(resolution->Key()));
  });
}

}  // namespace ui
