// Browses the steps of a step-up gacha; both directions wrap around.

#pragma once

#include "engine/rx/property.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace economy {

class GachaStepSelectionView : public engine::Component {
 public:
  void Connect(uint32_t step, uint32_t maxStep);  // a step beyond the last one starts at 1
  void SetActive(bool isActive) { Object().SetActive(isActive); }
  uint32_t CurrentStep() const { return currentStep.Value(); }
  rx::Observable<uint32_t> ObserveStepChanged() const { return currentStep; }

 private:
  engine::Ref<engine::Text> stepText{this, "stepText"};
  engine::Ref<engine::Button> stepUpPreviousButton{this, "stepUpPreviousButton"};
  engine::Ref<engine::Button> stepUpNextButton{this, "stepUpNextButton"};
  rx::ReactiveProperty<uint32_t> currentStep;
};

}  // namespace economy
