/*
 * Builds a character from its fixed definition and the figures passed in, then decides which of
 * its commands may become usable. The constructor creates one command for each skill, and the
 * other methods search the skills or those commands linearly. The lookups return pointers into the
 * vectors, so a pointer holds only as long as its vector isn't resized. Enabling and sealing work
 * together: CanEnable is the gate, and SetSealedNumbers lifts and sets seals around a pass of
 * EnableSkills.
 */
#include "features/battle/state/rules/battle_character_data.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/text/format.h"

namespace battle {

BattleCharacterData::BattleCharacterData(CharacterDefinition definition, int32_t currentHp, int32_t maxHp,
                                         const realtime::messages::BreakInfo& breakInfo)
    : CharacterDefinition(std::move(definition)),
      hp(currentHp, maxHp),
      breakPoint(breakInfo.currentBreakPoint, breakInfo.maxBreakPoint, breakInfo.breakRecoverTime,
                 breakInfo.currentRecoveryTime),
      comboData{.maxComboLevel = weapon.maxComboLevel} {
  // Reads the member `level`, because `definition` has already been moved from. Zero passes.
  if (level < 0 || currentHp < 0 || maxHp < 0) {
    throw engine::ArgumentOutOfRange(
        engine::Format("parameter is less than zero. lv:{0}, hp:{1}/{2}.", level, currentHp, maxHp), "definition");
  }
  for (const auto& skill : skills) commandDataSkills.emplace_back(skill);
}

// Keeps the order of first appearance: states A, B, A give A, B.
std::vector<std::string> BattleCharacterData::GetSkillStateNames() const {
  std::vector<std::string> names;
  for (const auto& skill : skills) {
    if (std::ranges::find(names, skill.stateName) == names.end()) names.push_back(skill.stateName);
  }
  return names;
}

const SkillData* BattleCharacterData::FindSkillData(int skillId) const {
  const auto found = std::ranges::find(skills, skillId, &SkillData::id);
  return found == skills.end() ? nullptr : &*found;
}

CommandDataSkill* BattleCharacterData::FindSkillCommand(int skillId) {
  for (auto& command : commandDataSkills) {
    if (command.data.id == skillId) return &command;
  }
  return nullptr;
}

CommandDataSkill* BattleCharacterData::FindSkillCommandFromNumber(uint32_t number) {
  for (auto& command : commandDataSkills) {
    // std::cmp_equal compares by mathematical value, so a negative number never matches a large
    // unsigned one.
    if (std::cmp_equal(command.data.number, number)) return &command;
  }
  return nullptr;
}

// Searches from the back, so the last normal command wins if there are several.
CommandDataSkill* BattleCharacterData::AttackCommand() {
  const auto found = std::find_if(commandDataSkills.rbegin(), commandDataSkills.rend(),
                                  [](const CommandDataSkill& command) { return command.data.normal; });
  return found == commandDataSkills.rend() ? nullptr : &*found;
}

bool BattleCharacterData::CanEnable(const CommandDataSkill& command) const {
  // The first condition keeps EnableSkills from resetting a command that is in Cast or Execute to
  // Ready.
  return command.state == CommandState::Disabled && !command.sealFlag.IsSeal() && !IsInactivityOnServer() &&
         !ailment.IsAllGuard();
}

bool BattleCharacterData::CanSwitchEnable() const {
  return switchCommand.state == CommandState::Disabled && !IsInactivityOnServer();
}

void BattleCharacterData::EnableSkills() {
  for (auto& command : commandDataSkills) {
    if (CanEnable(command)) command.state = CommandState::Ready;
  }
}

void BattleCharacterData::SetSealedNumbers(const std::vector<uint32_t>& numbers) {
  // The list replaces the previous one. If 1 and 2 were sealed and the list is 2, 3, all T2 flags
  // go first, and then only 2 and 3 get theirs back.
  for (auto& command : commandDataSkills) command.sealFlag.Off(SealFlag::T2);
  EnableSkills();
  for (const uint32_t number : numbers) {
    auto* const command = FindSkillCommandFromNumber(number);
    // A number without a command is skipped, and the rest of the list still applies.
    if (!command) continue;
    command->Seal(SealFlag::T2);
    reserveCommandList.Remove(*command);
  }
}

}  // namespace battle
