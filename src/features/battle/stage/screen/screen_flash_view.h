// The colour with which an action covers the whole screen.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/image.h"
#include "features/battle/flow/stage/stage_effect_interactor.h"

namespace battle {

class ScreenFlashView : public engine::Component, public IScreenFlashPresenter {
 public:
  void FlashEnable(const engine::Color& color, figures::FadeMode fadeMode) override;
  void FlashDisable() override;

 private:
  engine::Ref<engine::Image> flashImage{this, "flashImage"};
};

}  // namespace battle
