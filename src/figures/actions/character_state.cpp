/*
 * Turns action states into names and builds the list of all states on first use.
 */
#include "figures/actions/character_state.h"

#include "engine/text/names.h"

namespace figures {

std::string StateName(CharacterState state) { return engine::EnumName(state); }

const std::vector<CharacterState>& AllCharacterStates() {
  static const auto all = [] {
    constexpr int kUnused = 28;
    std::vector<CharacterState> states;
    // Walking the numbers from 10 to 52 meets one gap, 28, between Illness and Win.
    for (int number = int(CharacterState::Idle); number <= int(CharacterState::Appear01); ++number) {
      if (number != kUnused) states.push_back(static_cast<CharacterState>(number));
    }
    return states;
  }();
  return all;
}

}  // namespace figures
