// The bar below the skill board: the points to spend, the job's power, and the reset button.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace character {

class PlayerJob;

class SkillBoardFrameView : public engine::Component {
 public:
  void Reload(const PlayerJob& job, uint32_t power);
  rx::Observable<rx::Unit> ObserveResetClicked() const { return resetButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveParameterClicked() const { return parameterButton->ObserveClick(); }

 private:
  engine::Ref<engine::Image> jobPointIcon{this, "jobPointIcon"};
  engine::Ref<engine::Text> remainingJobPoint{this, "remainingJobPoint"};
  engine::Ref<engine::Text> ownRed{this, "ownRed"}, ownBlue{this, "ownBlue"}, parameterValue{this, "parameterValue"};
  engine::Ref<engine::Button> resetButton{this, "resetButton"}, parameterButton{this, "parameterButton"};
};

}  // namespace character
