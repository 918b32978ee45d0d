#include "master/battle_property_indices.h"

#include "proto/enum_battle.pb.h"

namespace master {
namespace {

std::vector<uint8_t> NumbersUpTo(int last, int unused) {
  std::vector<uint8_t> numbers;
  for (int number = 1; number <= last; ++number) {
    if (number != unused) numbers.push_back(static_cast<uint8_t>(number));
  }
  return numbers;
}

// The schema's enumerations have a few members that battles never send; they take no index.
std::vector<uint8_t> BattleParams() {
  return NumbersUpTo(proto::TargetParam::DotParalysisResist, proto::TargetParam::RiskDungeonPoint);
}
std::vector<uint8_t> BattleAilments() {
  return NumbersUpTo(proto::StatusAilment::DotParalysis, proto::StatusAilment::ExtortionHeal);
}

}  // namespace

const realtime::CharacterPropertyResolver& BattlePropertyIndices() {
  using enum realtime::CharacterProperty;
  static const realtime::CharacterPropertyResolver indices(
      {Id, Index, CurrentHp, MaxHp, CurrentMp, MaxMp, Form, SwitchBlock, ComboCount, ComboLevel, Inactivity, HateTarget,
       CurrentBp},
      BattleParams(), BattleAilments(), {0, 1, 2});
  return indices;
}

const realtime::CharacterAccumPropertyResolver& BattleAccumPropertyIndices() {
  using enum realtime::CharacterAccumProperty;
  static const realtime::CharacterAccumPropertyResolver indices({Id, Index}, BattleParams());
  return indices;
}

}  // namespace master
