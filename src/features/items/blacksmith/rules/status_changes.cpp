#include "features/items/blacksmith/rules/status_changes.h"

#include <cmath>

#include "app/text/number_text.h"
#include "engine/text/format.h"
#include "engine/values/rounding.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/equipment/rules/equipment_skills.h"

namespace items {

using character::DisplayParameter;
using character::ParameterFactory;

bool StatusChange::IsChanged() const {
  if (isPercent) return std::abs(after - before) >= DisplayParameter::kMinValue;
  return std::trunc(before) != std::trunc(after);
}

std::string StatusChange::ValueToString(double value) const {
  return isPercent ? engine::Format("{0:0.00}%", value * 100) : app::ToCommaString(engine::TruncateTo<int64_t>(value));
}

std::vector<StatusChange> StatusChanges(const puser::Equipment& before, const puser::Equipment& after) {
  using character::ParameterSet;
  std::vector<StatusChange> changes;
  const auto add = [&changes](character::Parameter kind, const ParameterSet& from, const ParameterSet& to) {
    if (!to.Contains(kind)) return;
    StatusChange change{{}, from.Get(kind), to.Get(kind), IsDisplayAtPercentNumber(kind), kind};
    if (!change.IsChanged()) return;
    change.name = Localize(kind);
    changes.push_back(std::move(change));
  };

  const auto baseBefore = ParameterFactory::CreateBaseParameterByEquipment(before);
  const auto baseAfter = ParameterFactory::CreateBaseParameterByEquipment(after);
  for (const auto kind : DisplayParameter::Basics()) add(kind, baseBefore, baseAfter);
  for (const auto kind : DisplayParameter::Specials()) add(kind, baseBefore, baseAfter);

  const auto optionsBefore = ParamOptionParameter(before);
  const auto optionsAfter = ParamOptionParameter(after);
  for (const auto& [kind, value] : optionsAfter.Parameter())
    add(kind, optionsBefore.Parameter(), optionsAfter.Parameter());
  return changes;
}

}  // namespace items
