#include "features/common/rewards/dialogs/combat_power_detail_dialog_view.h"

#include "app/text/number_text.h"
#include "engine/values/rounding.h"
#include "master/enumeration_texts.h"

namespace common {
namespace {

using character::Parameter;
using proto::TargetParam;

constexpr std::pair<Parameter, TargetParam::Enum> kCombatPowerRows[] = {
    {Parameter::Hp, TargetParam::Hp},
    {Parameter::PhyAtk, TargetParam::PhyAtk},
    {Parameter::PhyDef, TargetParam::PhyDef},
    {Parameter::Heal, TargetParam::Heal},
    {Parameter::Accuracy, TargetParam::Accuracy},
    {Parameter::Dodge, TargetParam::Dodge},
    {Parameter::Critical, TargetParam::Critical},
    {Parameter::Agility, TargetParam::Agility},
};

}  // namespace

void CombatPowerDetailDialogView::Setup(const character::ParameterSet& gains) {
  for (size_t row = 0; row < std::size(kCombatPowerRows); ++row) {
    const auto [kind, target] = kCombatPowerRows[row];
    names[row]->SetText(master::Localize(target));
    values[row]->SetText("+" + app::ToCommaString(engine::TruncateTo<uint32_t>(gains.Get(kind))));
  }
}

void CombatPowerDetailDialogView::Setup(const std::map<TargetParam::Enum, double>& gains) {
  character::ParameterSet byKind;
  for (const auto& [kind, target] : kCombatPowerRows) {
    if (gains.contains(target)) byKind[kind] = gains.at(target);
  }
  Setup(byKind);
}

}  // namespace common
