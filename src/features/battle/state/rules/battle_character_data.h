// A character of a deck, with all of its data that the client shows.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "features/battle/state/rules/character_types.h"
#include "features/battle/state/rules/commands/command_data.h"
#include "features/battle/state/rules/status/ailment_status.h"
#include "features/battle/state/rules/status/buff_status.h"
#include "features/battle/state/rules/status/life.h"
#include "features/battle/state/rules/status/possession_status.h"
#include "features/battle/state/rules/weapon_data.h"
#include "realtime/messages/deck_response.h"

namespace battle {

// The data that doesn't change during the battle.
struct CharacterDefinition {
  int16_t id = 0;  // the id of the deck
  uint8_t deckIndex = 0;
  CharacterTypes types = {};
  std::string characterName = {};
  int level = 0;
  uint32_t jobId = 0;
  std::string jobName = {};
  uint32_t awakeningLevel = 0;
  proto::Gender::Enum avatarGender = proto::Gender::Unknown;
  WeaponData weapon = {};
  std::vector<SkillData> skills = {};  // the first is the normal attack
  int skillCommandSlotNum = 0;         // the number of usable slots in the command bar
  uint32_t hpSplit = 0;                // the number of bars in the HP gauge
  CharacterSize characterSize = CharacterSize::M;
  float characterScale = 1;
  float targetEffectScale = 1;
  float staggerDamageRate = 0;
};

struct ComboData {
  uint32_t maxComboLevel = 1;
  int comboCount = 0;
  int comboLevel = 0;
};

class BattleCharacterData : public CharacterDefinition {
 public:
  // Throws ArgumentOutOfRange if the level or an HP value is negative.
  BattleCharacterData(CharacterDefinition definition, int32_t currentHp, int32_t maxHp,
                      const realtime::messages::BreakInfo& breakInfo = {});

  bool IsMonster() const { return types.source == CharacterSource::Monster; }
  bool IsBoss() const { return types.bossType != 0; }
  bool IsRaid() const { return types.isRaid; }
  bool IsVanishCamera() const { return types.vanishCameraType != 0; }
  bool HasBreakGauge() const { return breakPoint.Max() > 0; }

  bool IsDead() const { return hp.IsDisplayEmpty(); }  // according to the displayed HP
  bool IsInactivityOnServer() const { return hp.IsEmpty() || ailment.IsInactivity(); }
  bool IsIllnessStone() const { return ailment.IsStone() || ailment.IsFrozen(); }
  bool IsIllnessAilment() const { return ailment.IsIllness(); }
  bool IsNotMoveSituation() const { return IsDead() || IsIllnessStone(); }

  std::vector<std::string> GetSkillStateNames() const;  // without duplicates
  // The Find functions return null if nothing is found.
  const SkillData* FindSkillData(int skillId) const;
  CommandDataSkill* FindSkillCommand(int skillId);
  CommandDataSkill* FindSkillCommandFromNumber(uint32_t number);  // doesn't find the normal attack
  CommandDataSkill* AttackCommand();

  // Returns whether nothing else prevents the use of a disabled command.
  bool CanEnable(const CommandDataSkill& command) const;
  bool CanSwitchEnable() const;
  void EnableSkills();  // enables all skills for which CanEnable is true
  // Sets the slots that the server has sealed.
  void SetSealedNumbers(const std::vector<uint32_t>& numbers);

  int form = 0;
  LifeHp hp;
  BreakPoint breakPoint;
  ComboData comboData;

  std::vector<CommandDataSkill> commandDataSkills;  // one for each skill; never resized
  ReserveCommandList reserveCommandList;
  CommandDataSwitch switchCommand;
  rx::ReactiveProperty<bool> isSwitchBlock;

  AilmentStatus ailment;
  BuffStatus buff, debuff;
  AccumBuffStatus accumBuff, accumDebuff;
  PossessionStatus possession;
  rx::ReactiveProperty<int16_t> hateTarget;  // the id of the deck that the boss is aiming at, or 0
};

using CharacterPtr = std::shared_ptr<BattleCharacterData>;

}  // namespace battle
