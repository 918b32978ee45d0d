// The arithmetic of all character stats. The server computes the same, so the grouping of the terms is part of the
// rule.

#pragma once

#include "features/character/stats/rules/parameter_set.h"

namespace character {

// A straight line through two master data points. Beyond the upper one it rises twice as steeply.
class GrowthCurve {
 public:
  GrowthCurve(double minValue, double maxValue, uint32_t minStep, uint32_t maxStep)
      : maxValue(maxValue),
        maxStep(maxStep),
        slope(minStep == maxStep ? 0 : (maxValue - minValue) / (static_cast<double>(maxStep) - minStep)),
        offset(minValue - minStep * slope) {}

  double ValueAt(uint32_t step, double growthRate = 0, double effectRate = 1) const {
    const double base = step <= maxStep ? slope * step + offset : maxValue + (slope + slope) * (step - maxStep);
    return (base + base * growthRate) * effectRate;
  }

 private:
  double maxValue;
  uint32_t maxStep;
  double slope;
  double offset;
};

// Everything that goes into one finished set.
struct ParameterInputs {
  ParameterSet base;
  AdditionalParameterSet main;  // passive skills
  AdditionalParameterSet sub;   // passive skills of sub equipment: only the flat part of base kinds counts
  ParameterSet enhanceBonus;    // rates
  AdditionalParameterSet specialEffectRaceBonus;
};

struct Calculator {
  // Has every kind that one of the inputs has.
  static ParameterSet CalcParameter(const ParameterInputs& inputs);
  // The weighted sum of the base kinds, truncated.
  static uint32_t CalcPowerByParameter(const ParameterSet& parameter);
};

// The share with which sub equipment counts; a master constant.
double SubEquipmentEffectRate();

}  // namespace character
