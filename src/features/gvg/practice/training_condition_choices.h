// The controls for choosing the conditions of a practice battle.

#pragma once

#include "features/gvg/practice/rules/training_conditions.h"
#include "ui/controls/dropdown_view.h"
#include "ui/tabs/general_tab_group.h"

namespace gvg {

class GvGTrainingConditionChoicesView : public engine::Component {
 public:
  // `hasAny` adds the choice "no condition".
  void Setup(const proto::GvgPracticeInfo& info, const TrainingConditions& chosen, bool hasAny);
  TrainingConditions Chosen() const;

 private:
  engine::Ref<ui::TabButtonGroup> time{this, "time"}, memberNum{this, "memberNum"};
  engine::Ref<ui::DropdownView> power{this, "power"};
  std::optional<ui::GeneralTabGroup<int>> times, memberNums;
  std::vector<int> powers;
};

}  // namespace gvg
