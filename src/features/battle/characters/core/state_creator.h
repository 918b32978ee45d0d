// Which action may follow which in battle. The conditions read the character's live data, so one that the server has
// killed or petrified takes the matching state by itself when its timeline ends.

#pragma once

#include <map>

#include "features/battle/state/rules/battle_character_data.h"
#include "figures/actions/state_machine_helper.h"

namespace battle {

class StateCreator final : public figures::IStateCreator {
 public:
  // Only humans stand up again, and only they hold still as stone.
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
