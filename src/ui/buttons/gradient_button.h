// Paints a button from colour presets: preset 0 while it is interactable and 1 while it isn't, or the one that code
// picks.

#pragma once

#include "ui/effects/gradient_image.h"

namespace engine {
class Button;
class Outline;
class Text;
}  // namespace engine

namespace ui {

struct GradientButtonColorPreset : engine::Block {
  engine::Setting<Color4> frameColor{this, "frameColor"}, lineColor{this, "lineColor"}, innerColor{this, "innerColor"};
  engine::Setting<engine::Color> textColor{this, "textColor", engine::kWhite}, outlineColor{this, "outlineColor"};
  engine::Setting<engine::Color> imageColor{this, "imageColor", engine::kWhite};
  engine::Setting<engine::Color> currencyTextColor{this, "currencyTextColor", engine::kWhite};
  engine::Setting<engine::Color> currencyOutlineColor{this, "currencyOutlineColor"};
  engine::Setting<engine::MaterialPtr> currencyFrameMaterial{this, "currencyFrameMaterial"};
};

class GradientButton : public engine::Component {
 public:
  GradientButton();
  ~GradientButton() override;

  engine::Button& Button() const;
  const GradientButtonColorPreset& Preset(size_t index) const;  // ArgumentOutOfRange past the last one
  void ApplyColor(size_t index);

 private:
  void Created() override;
  void LateUpdate() override;
  void FollowButton();

  engine::Blocks<GradientButtonColorPreset> presets{this, "presets", 2};
  engine::Setting<bool> isApplyManually{this, "isApplyManually"};
  engine::Ref<engine::Button> button;
  engine::Ref<UIGradientImage> frameGradient, lineGradient, innerGradient;
  engine::Ref<engine::Text> text, currencyText;
  engine::Ref<engine::Outline> outline, currencyOutline;
  engine::Ref<engine::Graphic> image, currencyFrame;
  std::optional<bool> lastInteractable;
};

}  // namespace ui
