// Small views of one number: a price in orbs, and the condition and progress of an assignment.

#pragma once

#include "engine/scene/component.h"
#include "features/common/rewards/rules/assignment.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace common {

class OrbRequirementView : public engine::Component {
 public:
  OrbRequirementView();
  ~OrbRequirementView() override;

  void SetValue(uint32_t orbs);

 private:
  engine::Ref<engine::Text> text{this, "text"};
};

// The condition of an achievement or a guild's weekly mission, and the player's progress.
class AssignmentProgressView : public engine::Component {
 public:
  AssignmentProgressView();
  ~AssignmentProgressView() override;

  void Show(const AssignmentCondition& condition, uint32_t progress);

 private:
  engine::Ref<engine::Text> conditionText{this, "conditionText"}, progressText{this, "progressText"};
  engine::Ref<engine::Slider> slider{this, "slider"};
};

}  // namespace common
