// What the player can order: skills, switches and potions. Their states follow the server's answers; buttons poll them.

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

  // Starts a cool time of which `elapsed` seconds are already over.
  void Cool(float value, float elapsed = 0) { coolTime = {value, elapsed}; }
  void UpdateCoolTime(float dt) { coolTime.Advance(dt); }
  void SetStateUnlessDisabled(CommandState next) {
    if (state != CommandState::Disabled) state = next;
  }
};

// A skill is sealed only while both bits are set.
class SealFlag {
 public:
  static constexpr uint32_t T1 = 1;  // its owner has the Seal ailment
  static constexpr uint32_t T2 = 2;  // the server's latest seal event names it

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
  // Sets a seal bit, and disables the skill if that seals it.
  void Seal(uint32_t bit);
  void Reset();  // at its character's death

  const SkillData& data;  // owned by the character
  int reserveNumber = 0;  // its place in the reserve list from 1, or 0
  SealFlag sealFlag;
};

// Never has a cool time.
struct CommandDataSwitch : CommandData {
  void Reset() { state = CommandState::Disabled; }
};

struct CommandDataPotion : CommandData {
  CommandDataPotion(const PotionSetting& setting, const std::vector<Potion>& potions) : package(setting, potions) {}

  PotionType Type() const { return package.Type(); }
  const Potion& Current() const { return package.Current(); }
  int RelatedNumber() const { return Current().num; }
  void Reset();  // when the whole deck is dead

  PotionPackage package;
};

// The skills that are queued to run next. Keeps their reserve numbers.
class ReserveCommandList {
 public:
  bool IsEmpty() const { return commands.empty(); }
  size_t Count() const { return commands.size(); }

  void Add(CommandDataSkill& command);  // once
  void Remove(CommandDataSkill& command);
  void Clear();

 private:
  std::vector<CommandDataSkill*> commands;
};

// A tap that was accepted. The skill id is 0 for a plain switch.
struct InputSkill {
  uint8_t deckIndex = 0;
  int skillId = 0;
};

// A tap on a button. Only skills of the active character come with their command.
struct InputSkillCommand {
  uint8_t deckIndex = 0;
  const CommandDataSkill* command = nullptr;
};

}  // namespace battle
