#include "features/battle/characters/core/state_creator.h"

namespace battle {

using figures::CharacterState;
using figures::StateTransition;
using figures::StateTransitions;

// The first transition whose condition is true is taken. One without a condition needs a request.
std::map<CharacterState, StateTransitions> StateCreator::CreateBasicTransitions() const {
  using enum CharacterState;
  const auto isDead = [data = data] { return data->IsDead(); };
  const auto isAlive = [data = data] { return !data->IsDead(); };
  const auto isDeadType01 = [data = data] { return data->IsDead() && data->types.deadType == DeadType::Type01; };
  const auto isStone = [data = data, kind = kind] { return kind == Kind::Human && data->IsIllnessStone(); };
  const StateTransition stone(IllnessStone, isStone);
  const StateTransition ill(Illness, [data = data] { return data->IsIllnessAilment(); });
  const StateTransition idle(Idle, StateTransition::Always);

  const StateTransitions rest{stone, ill, idle};
  const StateTransitions afterDamage{
      {DownType01Start, isDeadType01}, {DownStart, isDead}, stone, ill, {Idle, isAlive}, Damage1, Damage2};
  std::map<CharacterState, StateTransitions> table{
      {Idle, {Cast, Damage1, Damage2, Run, Dash}},
      {Illness, {Cast, Damage1, Damage2, Run}},
      {Run, {stone, ill, Idle, RunEnd}},
      {RunEnd, rest},
      {DashEnd, rest},
      {BackStep, {StateTransition(BackStepEnd), StateTransition(Cast)}},
      {BackStepEnd, {stone, ill, idle, Cast}},
      {Cast, {StateTransition(Damage1), StateTransition(Damage2)}},
      {Damage1, afterDamage},
      {Damage2, afterDamage},
      {SwitchEntry, rest},
      {WaveMoveAirDashEnd, rest},
  };
  if (kind == Kind::Monster) return table;

  table[WakeUp] = {idle, Damage1, Damage2};
  for (const CharacterState down : {DownStart, Down, DownType01Start, DownType01})
    table[down].emplace_back(WakeUp, isAlive);
  return table;
}

std::vector<figures::State> StateCreator::CreateBasic(const figures::StateAssets& assets) {
  hasIllnessState = assets.contains(StateName(CharacterState::Illness));
  hasStoneState = kind == Kind::Human && assets.contains(StateName(CharacterState::IllnessStone));
  std::map<std::string, StateTransitions> byName;
  for (auto& [state, transitions] : CreateBasicTransitions()) {
    // Most models lack some of the timelines.
    std::erase_if(transitions, [&](const StateTransition& way) { return !assets.contains(way.nextState); });
    byName.emplace(StateName(state), std::move(transitions));
  }
  return figures::State::Create(assets, byName);
}

StateTransitions StateCreator::CreateSkillTransition() {
  const auto isStone = [data = data, canShow = hasStoneState] { return canShow && data->IsIllnessStone(); };
  const auto isIll = [data = data, canShow = hasIllnessState] { return canShow && data->IsIllnessAilment(); };
  return {{CharacterState::IllnessStone, isStone},
          {CharacterState::Illness, isIll},
          {CharacterState::Idle, StateTransition::Always},
          CharacterState::Damage1};
}

}  // namespace battle
