#include "ui/buttons/gradient_button.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/outline.h"
#include "engine/ui/text.h"

namespace ui {

GradientButton::GradientButton() = default;
GradientButton::~GradientButton() = default;

engine::Button& GradientButton::Button() const { return *button; }

const GradientButtonColorPreset& GradientButton::Preset(size_t index) const {
  if (index >= presets.size())
    throw engine::ArgumentOutOfRange(engine::Format("Preset index out of ragen {0}/{1}.", index, presets.size()),
                                     "index");
  return presets[index];
}

void GradientButton::ApplyColor(size_t index) {
  const GradientButtonColorPreset& preset = Preset(index);
  frameGradient->ChangeColor(preset.frameColor);
  lineGradient->ChangeColor(preset.lineColor);
  innerGradient->ChangeColor(preset.innerColor);
  if (text) text->SetColor(preset.textColor);
  if (outline) outline->SetEffectColor(preset.outlineColor);
  if (image) image->SetColor(preset.imageColor);
  if (currencyFrame) currencyFrame->SetMaterial(preset.currencyFrameMaterial);
  if (currencyText) currencyText->SetColor(preset.currencyTextColor);
  if (currencyOutline) currencyOutline->SetEffectColor(preset.currencyOutlineColor);
}

void GradientButton::Created() { FollowButton(); }
void GradientButton::LateUpdate() { FollowButton(); }

void GradientButton::FollowButton() {
  if (isApplyManually || lastInteractable == button->IsInteractable()) return;
  lastInteractable = button->IsInteractable();
  ApplyColor(*lastInteractable ? 0 : 1);
}

}  // namespace ui
