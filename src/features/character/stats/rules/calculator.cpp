/*
 * Turns the collected inputs of one line into finished stats, and finished stats into a single
 * power number. CalcParameter decides which kinds exist and leaves the sum for each to CalcKind.
 * Addition of doubles isn't associative, so moving a parenthesis can change the last bits and,
 * after truncation, a whole point.
 */
#include "features/character/stats/rules/calculator.h"

#include "engine/values/rounding.h"
#include "master/master_repository.h"
#include "master/master_util.h"

namespace character {
namespace {

constexpr std::pair<Parameter, double> kPowerWeights[] = {
    {Parameter::Hp, 1.5},   {Parameter::Mp, 1.5},     {Parameter::PhyAtk, 2.5}, {Parameter::MagAtk, 2.5},
    {Parameter::Heal, 2.5}, {Parameter::PhyDef, 1.5}, {Parameter::MagDef, 1.5}, {Parameter::Accuracy, 1},
    {Parameter::Dodge, 1},  {Parameter::Critical, 2}, {Parameter::Agility, 2},
};

struct SubEquipmentConstant {
  double rate = master::MasterUtil::GetConstantValue<double>("sub_equipment_effect_rate");
};

double CalcKind(const ParameterInputs& inputs, Parameter kind) {
  const double base = inputs.base.Get(kind);
  const auto main = inputs.main.Get(kind);
  const auto race = inputs.specialEffectRaceBonus.Get(kind);
  // Kinds outside the base ones just add up: rates, the enhancement bonus and sub equipment have
  // no effect on them.
  if (!IsBaseParameter(kind)) return race.add + (base + main.add);

  const double sub = inputs.sub.Contains(kind) ? inputs.sub.Get(kind).add * SubEquipmentEffectRate() : 0;
  // The rates are summed, not compounded. Base 1000 with rates 0.2 (main), 0.1 (enhancement) and
  // 0.05 (race) gives 1350.
  const double scaled = base * (race.rate + ((1 + main.rate) + inputs.enhanceBonus.Get(kind)));
  return race.add + ((main.add + scaled) + sub);
}

}  // namespace

ParameterSet Calculator::CalcParameter(const ParameterInputs& inputs) {
  ParameterSet result;
  for (uint32_t i = 0; i < kParameterCount; ++i) {
    const Parameter kind{i};
    // A kind that no input has stays absent from the result, so Contains can tell it from a
    // computed 0.
    if (inputs.base.Contains(kind) || inputs.main.Contains(kind) || inputs.sub.Contains(kind) ||
        inputs.enhanceBonus.Contains(kind) || inputs.specialEffectRaceBonus.Contains(kind))
      result[kind] = CalcKind(inputs, kind);
  }
  return result;
}

uint32_t Calculator::CalcPowerByParameter(const ParameterSet& parameter) {
  double power = 0;
  for (const auto& [kind, weight] : kPowerWeights) power += weight * parameter.Get(kind);
  // Truncated once, after the sum: Hp 101 and Mp 101 give 151.5 + 151.5 = 303, not 302.
  return engine::TruncateTo<uint32_t>(power);
}

double SubEquipmentEffectRate() { return master::MasterRepository::Derived<SubEquipmentConstant>().rate; }

}  // namespace character
