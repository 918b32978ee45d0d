// The transitions between the actions of a battle character. Conditions read its current data: if the server has killed
// or petrified it, it enters the matching state at the end of its timeline.

#pragma once

#include <map>

#include "features/battle/state/rules/battle_character_data.h"
#include "figures/actions/state_machine_helper.h"

namespace battle {

class StateCreator final : public figures::IStateCreator {
 public:
  // Only humans have the transitions for standing up and for petrification.
  enum class Kind { Human, Monster };

  StateCreator(CharacterPtr data, Kind kind) : data(std::move(data)), kind(kind) {}

  std::vector<figures::State> CreateBasic(const figures::StateAssets& assets) override;
  figures::StateTransitions CreateSkillTransition() override;

 private:
  std::map<figures::CharacterState, figures::StateTransitions> CreateBasicTransitions() const;

  CharacterPtr data;
  Kind kind;
  bool hasIllnessState = true;
  bool hasStoneState = false;
};

}  // namespace battle
