#include "features/battle/commands/rules/command_filter.h"

#include <algorithm>

namespace battle {
namespace {

bool IsSwitchPending(const BattleDeckData& deck) {
  return std::ranges::any_of(
      deck.characters, [](const CharacterPtr& member) { return member->switchCommand.state == CommandState::Execute; });
}

bool CanQueue(const BattleDeckData& deck, const CommandDataSkill& skill) {
  return deck.ActiveCharacter().reserveCommandList.IsEmpty() && skill.state == CommandState::Ready &&
         skill.coolTime.IsCompleted();
}

}  // namespace

bool CanRequestSkill(const BattleDeckData& deck, const CommandDataSkill& skill) {
  const bool isCasting = std::ranges::any_of(deck.ActiveCharacter().commandDataSkills,
                                             [](const auto& command) { return command.state == CommandState::Cast; });
  return CanQueue(deck, skill) && !isCasting && !IsSwitchPending(deck);
}

bool CanRequestSwitch(const BattleDeckData& deck, const InputSkillCommand& press) {
  if (IsSwitchPending(deck) || press.deckIndex == deck.activeIndex.Value()) return false;
  return !press.command || CanQueue(deck, *press.command);
}

}  // namespace battle
