// A column of stats. It hides itself while it has no rows.
//
//   basics->SetParameters(DisplayParameter::Basics(), total->Parameter());

#pragma once

#include "features/character/stats/parameter_element_view.h"
#include "features/character/stats/rules/parameter_set.h"
#include "master/master_data.h"
#include "ui/lists/recycle_prefab.h"

namespace character {

class ParameterListView : public engine::Component {
 public:
  using Kinds = std::span<const Parameter>;

  // The kinds whose value isn't zero.
  void SetParameters(Kinds kinds, const ParameterSet& values) { SetParameters(kinds, values, values, true); }
  // The base values, each with its gain.
  void SetParameters(Kinds kinds, const ParameterSet& base, const ParameterSet& enhanced, bool excludeEmptyValue);
  // The gains alone when `isMinus`, else the base values.
  void SetParametersAwakening(Kinds kinds, const ParameterSet& base, const ParameterSet& enhanced, bool isMinus,
                              bool isShowEnhancedPlus);
  void SetPassiveSkills(master::Rows<pmaster::PassiveSkill> skills);

 private:
  engine::Nested<ui::RecyclePrefab<ParameterElementView>> rows{this, "rows"};
};

}  // namespace character
