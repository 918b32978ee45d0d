/*
 * Builds the two tables that translate between battle properties and indices. Their lists of
 * parameters and ailments come from the generated protobuf enumerations at run time, so a changed
 * enumeration changes the indices too. Each table is made on the first call and then shared.
 */
#include "master/battle_property_indices.h"

#include <google/protobuf/generated_enum_reflection.h>

#include <algorithm>

#include "proto/enum_battle.pb.h"

namespace master {
namespace {

// The values of an enumeration, without 0 and without the few values that battles never send and that have no index.
template <class Enum>
std::vector<uint8_t> NumbersWithout(std::initializer_list<Enum> unsent) {
  std::vector<uint8_t> numbers;
  const auto& members = *google::protobuf::GetEnumDescriptor<Enum>();
  // Goes by the order of declaration, not by number. Moving, adding or leaving out a member shifts
  // the indices after it.
  for (int i = 0; i < members.value_count(); ++i) {
    const int number = members.value(i)->number();
    if (number != 0 && std::ranges::count(unsent, static_cast<Enum>(number)) == 0)
      numbers.push_back(static_cast<uint8_t>(number));
  }
  return numbers;
}

std::vector<uint8_t> BattleParams() { return NumbersWithout({proto::TargetParam::RiskDungeonPoint}); }
std::vector<uint8_t> BattleAilments() {
  return NumbersWithout({proto::StatusAilment::ExtortionHeal, proto::StatusAilment::AutoResuscitation});
}

}  // namespace

const realtime::CharacterPropertyResolver& BattlePropertyIndices() {
  using enum realtime::CharacterProperty;
  // The order counts here as well: the 13 defaults take 0 to 12, so the first buff gets 13.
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
