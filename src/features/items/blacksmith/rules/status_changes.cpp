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

namespace {

struct Stats {
  static Stats Of(const puser::Equipment& piece) {
    return {ParameterFactory::CreateBaseParameterByEquipment(piece), ParamOptionParameter(piece).Parameter()};
  }
  character::ParameterSet base, options;
};

std::vector<StatusChange> Compare(const Stats& before, const Stats& after) {
  std::vector<StatusChange> changes;
  const auto add = [&changes](character::Parameter kind, const auto& from, const auto& to) {
    if (!to.Contains(kind)) return;
    StatusChange change{{}, from.Get(kind), to.Get(kind), IsDisplayAtPercentNumber(kind), kind};
    if (!change.IsChanged()) return;
    change.name = Localize(kind);
    changes.push_back(std::move(change));
  };
  for (const auto kind : DisplayParameter::Basics()) add(kind, before.base, after.base);
  for (const auto kind : DisplayParameter::Specials()) add(kind, before.base, after.base);
  for (const auto& [kind, value] : after.options) add(kind, before.options, after.options);
  return changes;
}

}  // namespace

std::vector<StatusChange> StatusChanges(const puser::Equipment& before, const puser::Equipment& after) {
  return Compare(Stats::Of(before), Stats::Of(after));
}

std::vector<StatusChange> StatusValues(const puser::Equipment& piece) { return Compare({}, Stats::Of(piece)); }

}  // namespace items
