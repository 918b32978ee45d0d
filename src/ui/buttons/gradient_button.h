// Colours a button by presets: preset 0 if it is interactable, preset 1 if it isn't, or the one that code selects.

#pragma once

#include "ui/effects/gradient_image.h"

namespace engine {
class Button;
class Image;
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
  const GradientButtonColorPreset& Preset(size_t index) const;  // throws ArgumentOutOfRange for an invalid index
  void ApplyColor(size_t index);

 private:
  void Created() override;
  void LateUpdate() override;
  void FollowButton();

  engine::Blocks<GradientButtonColorPreset> presets{this, "presets", 2};
  engine::Setting<bool> isApplyManually{this, "isApplyManually"};
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<UIGradientImage> frameGradient{this, "frameGradient"};
  engine::Ref<UIGradientImage> lineGradient{this, "lineGradient"};
  engine::Ref<UIGradientImage> innerGradient{this, "innerGradient"};
  engine::Ref<engine::Text> text{this, "text", engine::Optional}, currencyText{this, "currencyText", engine::Optional};
  engine::Ref<engine::Outline> outline{this, "outline", engine::Optional};
  engine::Ref<engine::Outline> currencyOutline{this, "currencyOutline", engine::Optional};
  engine::Ref<engine::Graphic> image{this, "image", engine::Optional, engine::MadeAs<engine::Image>()};
  engine::Ref<engine::Graphic> currencyFrame{this, "currencyFrame", engine::Optional, engine::MadeAs<engine::Image>()};
  std::optional<bool> lastInteractable;
};

}  // namespace ui
