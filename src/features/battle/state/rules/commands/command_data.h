// The commands that the player can give: skills, switches and potions. The server's answers change their states, which
// the buttons read in each frame.

#pragma once

#include <cstdint>
#include <vector>

#include "features/battle/state/rules/commands/cool_time.h"
#include "features/battle/state/rules/commands/potion.h"
#include "features/battle/state/rules/skill_data.h"

namespace battle {

enum class CommandState { Ready, Cast, Execute, Disabled };

struct CommandData {
  CommandState state = CommandState::Ready;
  CoolTime coolTime = {};

  // Starts a cool time. `elapsed` is the part that is over already.
  void Cool(float value, float elapsed = 0) { coolTime = {value, elapsed}; }
  void UpdateCoolTime(float dt) { coolTime.Advance(dt); }
  void SetStateUnlessDisabled(CommandState next) {
    if (state != CommandState::Disabled) state = next;
  }
};

// A skill is sealed if both bits are set.
class SealFlag {
 public:
  static constexpr uint32_t T1 = 1;  // the character has the Seal ailment
  static constexpr uint32_t T2 = 2;  // the server's latest list contains the skill

  bool IsSeal() const { return flag == (T1 | T2); }
  void On(uint32_t bits) { flag |= bits; }
  void Off(uint32_t bits) { flag &= ~bits; }
  void Clear() { flag = 0; }

 private:
  uint32_t flag = 0;
};

struct CommandDataSkill : CommandData {
  explicit CommandDataSkill(const SkillData& data) : data(data) {}

  int RelatedNumber() const { return data.mp; }
  // Sets a bit. Disables the skill if it is sealed now.
  void Seal(uint32_t bit);
  void Reset();  // call when the character dies

  const SkillData& data;  // owned by the character
  int reserveNumber = 0;  // the position in the reserve list from 1, or 0
  SealFlag sealFlag;
};

// Switches have no cool time.
struct CommandDataSwitch : CommandData {
  void Reset() { state = CommandState::Disabled; }
};

struct CommandDataPotion : CommandData {
  CommandDataPotion(const PotionSetting& setting, const std::vector<Potion>& potions) : package(setting, potions) {}

  PotionType Type() const { return package.Type(); }
  const Potion& Current() const { return package.Current(); }
  int RelatedNumber() const { return Current().num; }
  void Reset();  // call when the whole deck is dead

  PotionPackage package;
};

// The skills that are reserved for use after the current one. Updates their reserve numbers.
class ReserveCommandList {
 public:
  bool IsEmpty() const { return commands.empty(); }
  size_t Count() const { return commands.size(); }

  void Add(CommandDataSkill& command);  // ignores a command that is in the list already
  void Remove(CommandDataSkill& command);
  void Clear();

 private:
  std::vector<CommandDataSkill*> commands;
};

// An accepted tap. The skill id is 0 for a switch without a skill.
struct InputSkill {
  uint8_t deckIndex = 0;
  int skillId = 0;
};

// A tap on a button. `command` is null unless the skill belongs to the active character.
struct InputSkillCommand {
  uint8_t deckIndex = 0;
  const CommandDataSkill* command = nullptr;
};

}  // namespace battle
