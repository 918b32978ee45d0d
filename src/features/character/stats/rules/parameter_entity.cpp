/*
 * Works out an entity's stats and power once, on construction, while a deck's totals are summed
 * afresh on each call.
 */
#include "features/character/stats/rules/parameter_entity.h"

namespace character {

// power is computed from parameter, so parameter must stay declared before it.
ParameterEntity::ParameterEntity(const ParameterInputs& inputs, int index)
    : parameter(Calculator::CalcParameter(inputs)), power(Calculator::CalcPowerByParameter(parameter)), index(index) {}

ParameterSet CompositeParameter::Parameter() const {
  ParameterSet sum;
  for (const auto& entity : entities) sum += entity.Parameter();
  return sum;
}

uint32_t CompositeParameter::Power() const {
  uint32_t sum = 0;
  for (const auto& entity : entities) sum += entity.Power();
  return sum;
}

}  // namespace character
