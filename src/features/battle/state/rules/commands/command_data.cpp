/*
 * Keeps the states, seals and reserve numbers of the player's commands consistent whenever one of
 * them changes.
 */
#include "features/battle/state/rules/commands/command_data.h"

namespace battle {

void CommandDataSkill::Seal(uint32_t bit) {
  // With T1 alone the flag is 1 and the state stays; once T2 follows, it is 3 and the skill is
  // disabled.
  sealFlag.On(bit);
  if (sealFlag.IsSeal()) state = CommandState::Disabled;
}

void CommandDataSkill::Reset() {
  state = CommandState::Disabled;
  reserveNumber = 0;
  sealFlag.Clear();
}

void CommandDataPotion::Reset() {
  state = CommandState::Disabled;
  coolTime = {};
}

void ReserveCommandList::Add(CommandDataSkill& command) {
  if (std::ranges::find(commands, &command) != commands.end()) return;
  commands.push_back(&command);
  command.reserveNumber = static_cast<int>(commands.size());
}

void ReserveCommandList::Remove(CommandDataSkill& command) {
  std::erase(commands, &command);
  command.reserveNumber = 0;
  int number = 0;
  // Closes the gap: after the second of three is removed, the third gets number 2.
  for (auto* remaining : commands) remaining->reserveNumber = ++number;
}

void ReserveCommandList::Clear() {
  for (auto* command : commands) command->reserveNumber = 0;
  commands.clear();
}

}  // namespace battle
